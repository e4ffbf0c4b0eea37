// How a feature speaks to the player. Tips are rows of the `message` table, which has their texts and
// buttons.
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

/// What fills one place in a tip's text: words or a whole number.
struct TipArgument {
    template <std::convertible_to<std::string_view> Words>
    TipArgument(const Words& words) : text(std::string_view(words)) {}
    TipArgument(std::integral auto number) : text(std::to_string(number)) {}

    std::string text;
};
using TipArguments = std::vector<TipArgument>;

/// A short text that pops up, stays for a second and fades.
void createTimeLayer(std::string_view text);

/// A tip whose answer does not matter.
void ShowCommonTips(TipId tip, const TipArguments& arguments = {});
/// A question. Calls back only for the button that agrees, whichever place it has; closes when `life` ends.
void confirm(Life& life, TipId tip, const TipArguments& arguments, std::function<void()> agreed);
/// The same where both buttons lead somewhere: true for the first one, or the only one.
void ShowCommonTips(Life& life, TipId tip, const TipArguments& arguments,
                    std::function<void(bool first)> answered);

/// Whether the button with this caption turns a question down.
bool declines(std::string_view caption);
