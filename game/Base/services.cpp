// Lower layers must not include the session, so the session registers its services here.
#include "game/Base/services.h"

#include <cassert>
#include <utility>

static Services* only = nullptr;

Services::Services(Prompts& prompts, engine::Dice& dice, engine::Store& store, const engine::Clock& calendar,
                   std::function<Count()> time)
    : prompts(prompts), dice(dice), store(store), calendar(calendar), time(std::move(time)) {
    assert(!only);
    only = this;
}

Services::~Services() { only = nullptr; }

Services& Services::current() {
    assert(only);
    return *only;
}

Count GetCurTime() { return Services::current().time(); }
engine::Date GetCurDate() { return GetDate(GetCurTime()); }
engine::Date GetDate(Count time) { return Services::current().calendar.date(time); }
engine::Dice& clientDice() { return Services::current().dice; }
engine::Store& clientStore() { return Services::current().store; }
