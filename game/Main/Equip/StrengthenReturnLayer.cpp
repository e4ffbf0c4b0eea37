// Shows what the lord gets back for selling a piece that he has improved. The server decides what that is.
#include "game/Common/amounts.h"
#include "game/Common/figures.h"
#include "game/Common/popup.h"
#include "game/Main/Equip/doors.h"

namespace equipment {

namespace {

constexpr const char* sparks = "Image/imgres/effectfile/StrengthenEquip_effect_01.ExportJson";

std::string_view titleOf(E_BAGITEM_TYPE kind) {
    switch (kind) {
        case E_BAGITEM_TYPE_EQUIP:
        case E_BAGITEM_TYPE_SUIT: return "Image/imgres/equip/return_xl.png";
        case E_BAGITEM_TYPE_TREASURE: return "Image/imgres/equip/return_jl.png";
        case E_BAGITEM_TYPE_LINGBAO: return "Image/imgres/equip/return_qh.png";
        default: return "Image/imgres/common/common_empty.png";
    }
}

class StrengthenReturnLayer : public Popup {
public:
    StrengthenReturnLayer(Life& opener, const Gains& returns, Count price, E_BAGITEM_TYPE kind)
        : Popup(opener, "StrengthenReturnUI", "Panel_Return", "btn_confirm") {
        showRewards(widget("img_mid_bg"), returns, RowAlignment::Middle);
        setNumber("Label_sell_num", price);
        setPicture("img_title", titleOf(kind));
        GetAnimationByName(widget("img_title"), sparks, "huodejianli01_02_01");
        GetAnimationByName(widget("place_sparks"), sparks, "huodejianli02_02");
    }
};

} // namespace

void CreateStrengthenReturn(Life& opener, const Gains& returns, Count price, E_BAGITEM_TYPE kind) {
    showInFront(std::make_unique<StrengthenReturnLayer>(opener, returns, price, kind), layerGetReturnTag);
}

} // namespace equipment
