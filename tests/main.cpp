#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/state/files.h"
#include "tests/temporary_folder.h"

// A logged error that the test did not take is a failure: code that reports a problem and goes on must not pass for working.
class NoUnexpectedErrors : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    takeErrors();
    seedRandom(1);  // each run is like the last one
  }
  void OnTestEnd(const testing::TestInfo&) override {
    std::string errors = takeErrors();
    if (!errors.empty()) ADD_FAILURE() << "errors in the log that the test did not expect:\n" << errors;
  }
};

int main(int argc, char** argv) {
  TemporaryFolder data;  // not the player's
  files::useFolder(data.path);
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new NoUnexpectedErrors);
  return RUN_ALL_TESTS();
}
