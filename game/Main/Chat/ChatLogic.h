// The length limit and the cost of chat lines, and how the strip displays them.
#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "game/Base/ids.h"

namespace chat {

struct Line;

inline constexpr std::size_t longestText = 30; ///< characters
inline constexpr int faceCount = 17;

/// Cuts a text to the length that can be sent.
std::string fitToSend(std::string_view text);
std::string withoutLastCharacter(std::string_view text);
/// The code for a face in a text: "*05" for face 5. Faces count from 1.
std::string faceCode(int face);

/// The item that a line to the world channel costs once the day's free lines are used up.
ItemId GetConsumItem();

/// How the strip displays a line: `lead` names channel and sender, "[世界]常山客: ", and the text follows it.
struct StripLine {
    std::string lead;
    engine::Colour leadColour, wordsColour;
};
StripLine UpdateTypeTextColor(const Line& line);

} // namespace chat
