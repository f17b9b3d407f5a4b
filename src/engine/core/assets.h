// Where packaged content lies. A resource path names a file under assets/ without its ending: "Units/gun-short".
#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

const std::string& assetFolder();
void setAssetFolder(const std::string& folder);
std::string assetFile(std::string_view path, std::initializer_list<std::string_view> endings);  // empty when there is none
std::vector<std::string> assetsIn(std::string_view folder, std::string_view ending);            // resource paths, by name, subfolders too

// For messages about a path that leads nowhere: "; did you mean ...?" or nothing. exists: tells the wanted kind.
std::string closestAsset(const std::string& path, bool (*exists)(std::string_view));
