// The first two pictures are swapped: mark 1 of the tables is mark2.png, and mark 2 is mark1.png.
#include "game/Common/cornermark.h"

#include <vector>

#include "game/serverDB/cache.h"

static const std::vector<std::string_view> ribbons{
    "Image/imgres/VIPCharge/mark2.png", "Image/imgres/VIPCharge/mark1.png",
    "Image/imgres/VIPCharge/mark3.png", "Image/imgres/VIPCharge/mark4.png"};

void showCornerMark(View card, Count mark) {
    std::string_view ribbon = nthOrEmpty(ribbons, mark);
    card.setShown("Image_mark", !ribbon.empty());
    if (!ribbon.empty()) card.setPicture("Image_mark", ribbon);
}
