// How a lord looks and is described while he is being made.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Base/ids.h"

/// The three lines that describe a man (1) or a woman (2).
std::vector<std::string> GetPersonInfo(int sex);
/// The number under which a head's picture is known; 0 for a path that is none.
ImageId GetImgHeadID(std::string_view path);
