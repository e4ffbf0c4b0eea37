// The popup of received goods opens only when the server has confirmed the claim.
#include "game/Main/MissionNormal/MissionNormalRewardLayer.h"

#include <fmt/format.h>

#include "game/Common/amounts.h"
#include "game/Common/popup.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Network/packet/mission.h"
#include "game/Rules/rewards.h"

namespace missions {

namespace {

class MissionNormalRewardLayer : public Popup {
public:
    MissionNormalRewardLayer(Life& opener, int number, ScoreBoxRecord box, Count threshold)
        : Popup(opener, "MissionRewardLayer", "Image_Bg", "Button_Return") {
        Gains gains = GetRewardTable(box.BoxRewardID);
        setText("Image_TitleBg", fmt::format("{}积分每日任务奖励", threshold));
        showRewards(widget("Panel_Rewards"), gains, RowAlignment::Middle, "x");

        bool ready = box.BoxState == FinishedNotReceived;
        setShown("Button_Receive", ready);
        setShown("Label_Hint", !ready);
        if (box.BoxState == HaveReceived) setText("Label_Hint", "今日已领取");
        onTap("Button_Receive", [this, &opener, number, gains] {
            Packet_GetReceiveMissionBoxData.ask(
                opener, {number - 1}, [&opener, gains] { createGetGoods(opener, gains); });
            remove();
        });
    }
};

} // namespace

void CreateMissionNormalRewardLayer(Life& opener, int number, ScoreBoxRecord box, Count threshold) {
    showPopup<MissionNormalRewardLayer>(opener, layerDialog_Tag, number, box, threshold);
}

} // namespace missions
