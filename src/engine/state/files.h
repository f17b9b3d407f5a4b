// Files in the data folder: saves, caches, the event log. Names may have folders in them ("caches/flag.png") but never lead out of the data
// folder. A file is replaced whole or not at all. What fails is logged and returns false.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace files {
const std::string& folder();         // $XDG_DATA_HOME/quelmora, unless told otherwise
void useFolder(std::string folder);  // tests and the robot

std::optional<std::string> read(std::string_view name);  // none when it is missing, or can't be read
bool write(std::string_view name, std::string_view bytes);
bool appendLine(std::string_view name, std::string_view line);
bool exists(std::string_view name);
bool remove(std::string_view name);  // true when it is gone

// For a file whose content makes no sense: it gets a new name beside the old one, so that nothing is lost when the old one is written
// again.
bool keepAside(std::string_view name);

// For the player himself, in the first of these folders that can be written: "name.png", or "name 2.png" when there is one. Its path, or
// nothing.
std::string add(const std::vector<std::string>& folders, const std::string& name, const std::string& ending, std::string_view bytes);
std::string home();

std::string nameAside(const std::string& path);  // a free one, for what has the full path
void makeFolder(const std::string& path);        // for the player's eyes only
bool toDisk(const std::string& path);            // once this is true, a power cut takes nothing of the file
}  // namespace files
