/*
 * Drives a state machine through refused, unknown and allowed moves, with a string collecting the
 * states entered. The condition reads a local flag, so setting that flag is all it takes before
 * ChangeAbleState runs on from A through B to C.
 */
#include "base/state_machine.h"

#include <gtest/gtest.h>

TEST(StateMachine, GoesWhereItMay) {
  enum State { A, B, C, Unknown };
  std::string entered;
  bool open = false;
  T_StateCtrl<State> machine(A);
  machine.AddState(A);
  machine.AddState(B, [&] { entered += "b"; });
  machine.AddState(C, [&] { entered += "c"; });
  machine.Transition(A, B, [&] { return open; });
  machine.Transition(A, B);  // the first condition stays
  machine.Transition(A, C);
  machine.Transition(A, Unknown);
  machine.Transition(B, C);

  machine.ChangeState(A);
  machine.ChangeState(B);
  EXPECT_THROW(machine.ChangeState(Unknown), std::out_of_range);
  EXPECT_EQ(machine.CurrentState, A);
  EXPECT_EQ(entered, "");
  open = true;
  machine.ChangeAbleState();
  EXPECT_EQ(machine.CurrentState, C);
  EXPECT_EQ(entered, "bc");
}
