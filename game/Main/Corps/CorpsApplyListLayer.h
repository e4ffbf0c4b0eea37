// The popup that lists the applicants to the lord's legion. They are accepted or refused one by one or all at
// once.
#pragma once

#include <functional>
#include <vector>

#include "game/Common/cells.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsContentData.h"

namespace legion {

class CorpsApplyListLayer : public Popup {
public:
    CorpsApplyListLayer(Life& opener, PeopleCounter& admitted, std::function<void()> closed);

private:
    void load();
    void show(std::vector<CorpsApplicant> applicants);
    void drawApplicant(View row, const CorpsApplicant& applicant);
    void answer(PlayerId applicant, bool accept);
    void answerAll(bool accept);

    PeopleCounter& admitted;
    CellList rows{widget<engine::ListView>("ListView_HeroList"), "Corps_MemberInfo"};
    std::vector<CorpsApplicant> pending;
    int accepted = 0;
};

} // namespace legion
