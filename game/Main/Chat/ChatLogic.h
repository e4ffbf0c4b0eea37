// How much may be said, what it costs, and how a line reads in the strip.
#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "game/Base/ids.h"

namespace chat {

struct Line;

inline constexpr std::size_t longestText = 30; ///< characters
inline constexpr int faceCount = 17;

/// The first characters of a text, so many as may be sent.
std::string fitToSend(std::string_view text);
std::string withoutLastCharacter(std::string_view text);
/// What stands in a text for a face, from 1: "*05".
std::string faceCode(int face);

/// What a word to the world takes when the day's free ones are used up.
ItemId GetConsumItem();

/// A line of the strip: who speaks where, "[世界]常山客: ", and the colours of that and of his words.
struct StripLine {
    std::string lead;
    engine::Colour leadColour, wordsColour;
};
StripLine UpdateTypeTextColor(const Line& line);

} // namespace chat
