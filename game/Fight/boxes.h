// The boxes that fallen enemies leave on the field. A tap shows what is in one; at the end of a wave all fly
// to their counter by themselves. What they hold is the lord's either way.
#pragma once

#include <functional>

#include "engine/widget.h"
#include "game/Base/ids.h"

namespace fight {

class DropBoxes : public engine::Node {
public:
    /// They fly to `counter`; `counted` is told how many have arrived there.
    DropBoxes(const engine::Node& counter, std::function<void(int)> counted)
        : counter(counter), counted(std::move(counted)) {}

    void AddBox(engine::Vec point, ItemId item);
    void TakeAllBox();

private:
    void fly(engine::Node& box);

    const engine::Node& counter;
    std::function<void(int)> counted;
    int collected = 0;
};

} // namespace fight
