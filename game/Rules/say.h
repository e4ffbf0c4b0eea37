// Messages to the player. Tips are rows of the `message` table, which has their texts and buttons.
//
//     createTimeLayer("银币不足");
//     ShowCommonTips(TipId(1643), {"比武", level});
//     confirm(life, TipId(1496), {price}, [this] { unlock(); });
#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/life.h"

/// Fills one placeholder in a tip's text: a string or a whole number.
struct TipArgument {
    template <std::convertible_to<std::string_view> Words>
    TipArgument(const Words& words) : text(std::string_view(words)) {}
    TipArgument(std::integral auto number) : text(std::to_string(number)) {}

    std::string text;
};
using TipArguments = std::vector<TipArgument>;

/// A short text that pops up, stays for a second and fades.
void createTimeLayer(std::string_view text);

/// Shows a tip whose answer does not matter.
void ShowCommonTips(TipId tip, const TipArguments& arguments = {});
/// Asks a question, and calls `agreed` only if the player agrees. The question closes when `life` ends.
void confirm(Life& life, TipId tip, const TipArguments& arguments, std::function<void()> agreed);
/// Shows a tip with one or two buttons, and calls `answered` when one is pressed: true for the table's
/// `Button_1`, false for `Button_2`. If only agreeing matters, use confirm().
void ShowCommonTips(Life& life, TipId tip, const TipArguments& arguments,
                    std::function<void(bool first)> answered);

/// Whether a button with this caption refuses.
bool declines(std::string_view caption);
