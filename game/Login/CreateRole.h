// How a lord looks and is described while he is being made.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/figure.h"
#include "game/Base/ids.h"

/// The generals whose figures a new lord may have.
inline constexpr GeneralId ID_MAN{80011}, ID_GIRL{81011};

/// The row of `AnimationData` that a general is drawn from, and his figure, standing.
std::int64_t GetResID(GeneralId general);
std::unique_ptr<engine::Figure> GetActionByID(GeneralId general);

/// The three lines that describe a man (1) or a woman (2).
std::vector<std::string> GetPersonInfo(int sex);
/// The number under which a head's picture is known; 0 for a path that is none.
ImageId GetImgHeadID(std::string_view path);
