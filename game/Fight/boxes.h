// The boxes that dead enemies drop. A tapped box shows its item and flies to the counter; the other boxes
// follow at the end of a wave, unless its time runs out. If the lord wins the battle, he gets all items,
// tapped or not.
#pragma once

#include <functional>

#include "engine/widget.h"
#include "game/Base/ids.h"

namespace fight {

class DropBoxes : public engine::Node {
public:
    /// The boxes fly to `counter`; `counted` is called with the number of boxes that have arrived so far.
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
