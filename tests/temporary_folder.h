// A folder that is gone when the test is.
#pragma once
#include <stdlib.h>

#include <filesystem>

struct TemporaryFolder {
  TemporaryFolder() {
    if (!mkdtemp(path.data())) throw std::runtime_error(path + " can't be made");
  }
  ~TemporaryFolder() {
    std::error_code error;
    std::filesystem::remove_all(path, error);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;

  std::string path = (std::filesystem::temp_directory_path() / "quelmora-test-XXXXXX").string();
};
