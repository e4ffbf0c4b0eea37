// The tables and the pictures count the first two ribbons the other way round.
#include "game/Common/cornermark.h"

#include <vector>

#include "game/serverDB/cache.h"

static const std::vector<std::string_view> ribbons{
    "Image/imgres/VIPCharge/mark2.png", "Image/imgres/VIPCharge/mark1.png",
    "Image/imgres/VIPCharge/mark3.png", "Image/imgres/VIPCharge/mark4.png"};

void showCornerMark(View card, Count mark) {
    std::string_view ribbon = entry(ribbons, mark);
    card.setShown("Image_mark", !ribbon.empty());
    if (!ribbon.empty()) card.setPicture("Image_mark", ribbon);
}
