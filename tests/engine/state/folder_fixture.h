// A data folder of its own for each test.
#pragma once
#include <gtest/gtest.h>

#include <fstream>

#include "engine/state/files.h"
#include "tests/temporary_folder.h"

class FolderTest : public testing::Test {
 protected:
  void SetUp() override { files::useFolder(folder); }
  void TearDown() override { files::useFolder(before); }

  void put(const std::string& name, const std::string& bytes) { std::ofstream(folder + "/" + name, std::ios::binary) << bytes; }
  std::string bytesOf(const std::string& name) {
    // A file that can't be opened reads as an empty string.
    std::ifstream file(folder + "/" + name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
  }

  TemporaryFolder own;
  // Set in this order after own: before notes the data folder in use until SetUp() switches it, so
  // that TearDown() can put it back.
  std::string folder = own.path, before = files::folder();
};
