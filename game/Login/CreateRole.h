// Descriptions and portraits for the creation of a lord.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Base/ids.h"

/// The three lines of text that describe a male lord (`sex` 1) or a female one (2).
std::vector<std::string> GetPersonInfo(int sex);
/// The id of a portrait by its path; 0 for an unknown path.
ImageId GetImgHeadID(std::string_view path);
