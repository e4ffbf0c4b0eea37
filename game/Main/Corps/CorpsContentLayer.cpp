// The pages draw from the caches, so a reply that arrives after a change of tab does no harm.
#include "game/Main/Corps/CorpsContentLayer.h"

#include "game/Main/Corps/CorpsContentDynamic.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/corps.h"

namespace legion {

CorpsContentLayer::CorpsContentLayer()
    : Screen("Image/CorpsSetMemberLayer.json"),
      tabs({&widget("CheckBox_Set"), &widget("CheckBox_member"), &widget("CheckBox_dynamic")},
           [this](int chosen) { show(C_CORPSCONTENTSTATUS(C_ContentSet + chosen)); }) {
    ShowTopLayer(*this);
    GetAnimationByCountryID(widget("Image_banner"), server_CorpsGetInfoDB->country);
    onTap("Button_return", [this] { remove(); });
    life.keep(server_CorpsDynamicDB.changed.listen([this](Change) {
        ShowDynamicItem(widget<engine::ListView>("ListView_dynamic"), *server_CorpsDynamicDB);
    }));
    tabs.again = true;
    tabs.choose(0);
}

void CorpsContentLayer::show(C_CORPSCONTENTSTATUS tab) {
    setShown("Panel_set", tab == C_ContentSet);
    setShown("Panel_member", tab == C_ContentMember);
    setShown("Panel_dynamic", tab == C_ContentDynamic);
    switch (tab) {
        case C_ContentSet: setText("Label_num", "军团设置"); return settings.open();
        case C_ContentMember: setText("Label_num", "军团成员"); return members.open();
        case C_ContentDynamic: setText("Label_num", "军团动态"); return Packet_CorpsDynamic.send({});
    }
}

} // namespace legion
