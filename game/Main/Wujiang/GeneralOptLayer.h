// One general: his card, and beside it the pages of his training, his relations and his attributes. A
// guardian has only the last.
#pragma once

#include "game/Main/Wujiang/pages.h"

namespace generals {

class GeneralOptLayer : public Screen {
public:
    explicit GeneralOptLayer(BrowseList list);

private:
    GeneralCard card;
    PageTabs pages;
};

} // namespace generals
