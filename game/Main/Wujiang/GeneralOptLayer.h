// The screen of one general: his card, and beside it the pages for training, relations and attributes.
// Guardians have only the attributes.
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
