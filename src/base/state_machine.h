// A machine whose states are the members of an enumeration. Each may do something when it is entered, and tells which may follow it.
//   T_StateCtrl<Door> door(Door::Closed);
//   door.AddState(Door::Closed);
//   door.AddState(Door::Open, [] { ring(); });
//   door.Transition(Door::Closed, Door::Open, [] { return hasKey; });
//   door.ChangeState(Door::Open);
#pragma once
#include <functional>
#include <map>
#include <vector>

template <class TEnum>
class T_StateCtrl {
 public:
  using Condition = std::function<bool()>;

  TEnum CurrentState;  // writing it asks no condition, and enters nothing

  explicit T_StateCtrl(TEnum first) : CurrentState(first) {}

  // What was added first stays. A state that nobody added throws, and changes nothing.
  void AddState(TEnum state, std::function<void()> onState = {}) { states.try_emplace(state, State{std::move(onState), {}}); }
  void Transition(TEnum from, TEnum to, Condition condition = {}) {
    State& state = states.at(from);
    if (!state.wayTo(to)) state.next.push_back({to, std::move(condition)});
  }

  void ChangeState(TEnum next) {
    const Way* way = states.at(CurrentState).wayTo(next);
    if (!way || (way->condition && !way->condition())) return;
    const State& entered = states.at(next);
    CurrentState = next;
    if (entered.onState) entered.onState();
  }
  // Tries all that may follow the present state. Each is judged by where the one before has led, so this may pass through several.
  void ChangeAbleState() {
    std::vector<TEnum> all;
    for (const Way& way : states.at(CurrentState).next) all.push_back(way.to);
    for (TEnum next : all) ChangeState(next);
  }

 private:
  struct Way {
    TEnum to;
    Condition condition;
  };
  struct State {
    std::function<void()> onState;
    std::vector<Way> next;

    const Way* wayTo(TEnum to) const {
      for (const Way& way : next)
        if (way.to == to) return &way;
      return nullptr;
    }
  };
  std::map<TEnum, State> states;
};
