// Long player names are shrunk to fit the card.
#include "game/Main/Chat/GamerInfoLayer.h"

#include <fmt/format.h>

#include "game/Common/icons.h"
#include "game/Common/popup.h"

namespace chat {

namespace {

constexpr float nameRoom = 200, legionRoom = 250;

class GamerInfoLayer : public Popup {
public:
    GamerInfoLayer(Life& opener, const GamerInfo& player, std::function<void()> talk)
        : Popup(opener, "ChatGamerInfoLayer", "Image_GamerInfoBg", "Button_Close") {
        onTap("Panel_Return", [this] { remove(); }, false);
        setIcon("Image_HeadBg", player.face);
        setText("LabelNum", fmt::format("Lv.{}", player.level));
        setText("Label_Name", player.name, nameRoom);
        setNumber("Label_Vip", player.vipLevel);
        setNumber("Label_Power", player.power);
        setText("Label_Corps", player.bang_pai, legionRoom);
        setShown("Image_Corps", !player.bang_pai.empty());
        onTap("Image_PrivateChat", [this, talk = std::move(talk)] {
            engine::callBack(talk);
            remove();
        });
    }
};

} // namespace

void createGamerInfoLayer(Life& opener, const GamerInfo& player, std::function<void()> talk) {
    showPopup<GamerInfoLayer>(opener, layerDialog_Tag, player, std::move(talk));
}

} // namespace chat
