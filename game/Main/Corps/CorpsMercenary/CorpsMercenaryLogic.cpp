// The day on which the player ticked "don't ask again" is saved as a whole date. If only the
// day of the month were saved, he would not be asked on that day of the next month either.
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryLogic.h"

#include <algorithm>

#include "engine/store.h"
#include "game/Base/services.h"

namespace legion {

void SaveTimeStatus(const engine::Date& today) {
    clientStore().set("nTimeDay", today.day);
    clientStore().set("nTimeMonth", today.month);
    clientStore().set("nTimeYears", today.year);
}

bool IsTimeJudge(const engine::Date& today) {
    const engine::Store& store = clientStore();
    return store.integer("nTimeDay") == today.day && store.integer("nTimeMonth") == today.month &&
           store.integer("nTimeYears") == today.year;
}

void SaveCheckBoxStatus(bool ticked) { clientStore().set("nBoxState", ticked); }
void SetRefreshStatus(bool ticked) { clientStore().set("nRefreshState", ticked); }

bool CheckWhetherOwn(MercenaryId candidate, const std::vector<MercenaryRecord>& hired) {
    return std::ranges::any_of(hired, [&](auto& one) { return one.id && one.onlyID == candidate; });
}

} // namespace legion
