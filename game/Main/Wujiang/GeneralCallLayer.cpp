// To summon a general, the client sends a request to use one of his souls. The server then takes all the
// souls that are needed, and the silver. If the server refuses, the dialog stays open.
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Common/tips.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralListLogic.h"
#include "game/Main/Wujiang/popups.h"
#include "game/Network/packet/item.h"
#include "game/serverDB/lord.h"

namespace generals {

namespace {

constexpr TipId shortOfSilver{1003};

class GeneralCallLayer : public Popup {
public:
    GeneralCallLayer(Life& opener, ItemId soul)
        : Popup(opener, "WujiangCallLayer", "Image_Bg", "Button_Close"), soul(soul), summons(soul) {
        setIcon("Image_10", soul);
        setNeed("Label_Num", summons.HaveNum, summons.NeedNum);
        setPicture("Image_Arrow", GetArrowPath(summons.general));
        setIcon("Image_Head", summons.general);
        setText("Label_Name", GetGeneralNameByTempId(summons.general));
        setNumber("Label_Silver", summons.silver);
        onTap("Button_Confrim", [this] { summon(); });
        auto showPrice = [this] { setColour("Label_Silver", affordable() ? kit::green : kit::red); };
        life.keep(server_mainDB.changed.listen([showPrice](Change) { showPrice(); }));
        showPrice();
    }

private:
    bool affordable() const { return server_mainDB->silver >= summons.silver; }

    void summon() {
        if (!affordable()) return ShowCommonTips(shortOfSilver);
        Packet_UseItem.ask(
            life, {server_itemDB->GetGird(soul), 1, soul},
            [this] {
                DeleteGuideTipsOK(); // using the soul has also opened a tip, which would cover the general
                CreateHeroArmaLayer(opener, summons.general, Ceremony::Summon);
                remove();
            },
            closeIfConnectionLost());
    }

    ItemId soul;
    Summons summons;
};

} // namespace

void CreateGeneralCallLayer(Life& opener, ItemId soul) {
    showPopup<GeneralCallLayer>(opener, layerDialog_Tag, soul);
}

} // namespace generals
