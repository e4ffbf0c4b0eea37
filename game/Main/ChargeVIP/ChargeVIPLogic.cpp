// When the bar moves through several levels, its label may show more experience than a level needs, such as
// 90/30: it counts everything that the lord has gained since the start of that level.
#include "game/Main/ChargeVIP/ChargeVIPLogic.h"

#include <algorithm>
#include <utility>

#include <fmt/format.h>

#include "game/Main/ChargeVIP/ChargeVIPData.h"

namespace vip {

static constexpr double secondsPerLevel = 1, secondsPerGap = 2;

std::string BarStep::yuan() const { return fmt::format("{}", double(missing) / expPerYuan); }

static BarStep within(int level, Count experience) {
    BarStep step{.level = level, .top = level >= highestLevel};
    Count passed = experienceOf(level);
    step.cur = std::max(experience, passed) - passed;
    step.need = GetVIPDataByIndex(std::min(level, highestLevel) + 1).VipExp;
    step.missing = step.need - step.cur;
    step.fill = step.cur < step.need ? double(step.cur) / double(step.need) : 1;
    return step;
}

BarStep progressOf(int level, Count experience) {
    BarStep step = within(level, experience);
    if (step.top) step = {.level = level, .top = true, .cur = step.cur, .need = step.cur, .fill = 1};
    return step;
}

std::vector<BarStep> catchUp(int shown, int level, Count experience) {
    if (level <= shown) {
        BarStep step = within(shown, experience);
        step.seconds = (1 - step.fill) * secondsPerGap;
        return {step};
    }
    std::vector<BarStep> steps;
    int last = std::clamp(level, 0, highestLevel);
    for (int passing = std::clamp(shown, 0, last); passing <= last; ++passing) {
        BarStep step = within(passing, experience);
        Count own = GetVIPDataByIndex(passing).VipExp;
        if (step.cur > step.need) step.missing = step.need - own;
        if (last == highestLevel) step = {.level = passing, .top = true, .cur = own, .need = own, .fill = 1};
        step.seconds = secondsPerLevel;
        if (passing < last) step.seconds += (1 - std::exchange(step.fill, 1)) * secondsPerGap;
        step.fromEmpty = !steps.empty();
        steps.push_back(step);
    }
    steps.back().level = level;
    return steps;
}

} // namespace vip
