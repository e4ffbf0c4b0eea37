// The layout of a lord's card is made for the contest's ranking. In other lists, the card has no line-up and
// is shorter.
#include "game/Main/RankList/RankListTipLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/icons.h"
#include "game/Common/popup.h"

namespace ranking {

namespace {

constexpr std::size_t positions = 6;

class RankListTipLayer : public Popup {
public:
    RankListTipLayer(Life& opener, RANKING_LIST_TYPE type, const RankRecord& lord, int place,
                     const std::vector<RankMatrixEntry>& lineUp)
        : Popup(opener, "RankingListItemTipLayer", "Image_TipBg") {
        bool contest = type == RANKING_LIST_ATHLETICS;
        onTap("Image_Click", [this] { remove(); }, false);
        setIcon("Image_HeadBg", lord.FaceID);
        constexpr float nameRoom = 220, lineRoom = 420;
        setText("Label_Name", lord.Name, nameRoom);
        setNumber("Image_LevelBg", lord.Level);
        setText("Label_Power", fmt::format("{}{}", contest ? "战斗力 : " : "最强阵容战斗力：", lord.Power));
        setText("Label_Corps", lord.Corps.empty() ? "未加入军团" : "来自帮会 : " + lord.Corps, lineRoom);
        setNumber("Label_Place", place);
        setShown("Label_Rank", contest);
        setShown("Panel_LineUp", contest);
        contest ? showLineUp(lineUp) : shrink();
    }

private:
    void shrink() {
        float less = widget("Panel_LineUp").size.height;
        widget("Image_TipBg").size.height -= less;
        widget("Panel_Common").position.y -= less / 2;
    }

    void showLineUp(const std::vector<RankMatrixEntry>& lineUp) {
        for (std::size_t i = 0; i < std::min(lineUp.size(), positions); ++i) {
            if (!lineUp[i].FaceID) continue;
            Icon icon(lineUp[i].FaceID);
            icon.stars = std::max(0, lineUp[i].Star);
            setIcon(fmt::format("Position_{}", i + 1), icon);
        }
    }
};

} // namespace

void CreateRankListTip(Life& opener, RANKING_LIST_TYPE type, const RankRecord& lord, int place,
                       const std::vector<RankMatrixEntry>& lineUp) {
    showPopup<RankListTipLayer>(opener, layerDialog_Tag, type, lord, place, lineUp);
}

} // namespace ranking
