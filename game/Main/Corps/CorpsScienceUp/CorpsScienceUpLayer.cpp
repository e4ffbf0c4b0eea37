// The remaining times in the cached list do not count down, so the screen requests the list again before it
// selects another technology. It has its own record of the selected technology, which is updated by every
// reply.
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceUpLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Base/times.h"
#include "game/Common/cells.h"
#include "game/Common/countdown.h"
#include "game/Common/icons.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceNode.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/price.h"
#include "game/Network/packet/science.h"

using namespace engine;

namespace legion {

namespace {

using enum ScienceStateType;

constexpr double scrollSeconds = .1;
constexpr float arrowPercent = 55, nameRoom = 136;
constexpr int separatorsTag = 3;
constexpr Count longestResearch = 10'000 * anHour;
constexpr Colour allowedCaption{255, 245, 126}, barredCaption{220, 220, 220};

Icon iconOf(const ScienceRecord& technology) {
    return scienceIcon(int(GetScienceInfo(technology.m_nType, technology.m_nLevel).id()));
}

class CorpsScienceUpLayer : public Screen {
public:
    explicit CorpsScienceUpLayer(Science_Type first) : Screen("CorpsTechnology") {
        ShowTopLayer(*this);
        onTap("Button_return", [this] {
            GetConteobile();
            remove();
        });
        onTap("Button_btn", [this] { _Click_TeachBtn_CallBack(); });
        onTap("Image_left", [this] { list.scrollTo({0, 0}, scrollSeconds, false); });
        onTap("Image_right", [this] { scrollOn(); });
        listen();
        select(std::clamp(first, E_SCIENCE_TYPE_CORPS_TREE, lastTechnology));
        cells.scrollTo(chosen.m_nType - 1, scrollSeconds);
    }

private:
    void listen() {
        life.keep(server_ScienceLevelDB.changed.listen([this](Change) { select(chosen.m_nType); }));
        life.keep(
            server_ScienceAssetDB.changed.listen([this](Change) { GetUpDate(*server_ScienceAssetDB); }));
        life.keep(
            server_ScienceSpeedUp.changed.listen([this](Change) { UpdateCutTime(*server_ScienceSpeedUp); }));
        life.keep(server_ScienceLevelUpDB.changed.listen([this](Change) {
            UpdateScienceLevelUI(*server_ScienceLevelUpDB);
        }));
    }

    void select(Science_Type type) {
        chosen = nthOrEmpty(*server_ScienceLevelDB, type);
        chosen.m_nType = type;
        ShowTechList();
        LoadSelectedIcon();
    }

    void GetUpDate(ScienceAsset funded) {
        if (funded.type != chosen.m_nType) return;
        chosen.m_CurAmount = funded.amount;
        LoadSelectedIcon();
    }

    void UpdateCutTime(Count seconds) {
        chosen.m_time = seconds;
        LoadSelectedIcon();
    }

    // Drawing.

    void ShowTechList() {
        std::vector<ScienceRecord> listed = *server_ScienceLevelDB;
        listed.resize(std::min<std::size_t>(listed.size(), lastTechnology));
        cells.fill(listed, [this](View cell, const ScienceRecord& one) {
            cell.setIcon("Image_item", iconOf(one));
            cell.setText("Label_4", fmt::format("Lv.{}", one.m_nLevel));
            cell.setText("Label_name", ReturnScienceName(one.m_nType, one.m_nLevel), nameRoom);
            cell.setShown("Image_selected", one.m_nType == chosen.m_nType);
            cell.onTap("Image_pcontrol", [this, type = one.m_nType] {
                if (type != chosen.m_nType)
                    Packet_ScienceLevel.askQuietly(life, {}, [this, type] { select(type); });
            });
        });
    }

    void scrollOn() {
        list.scrollTo({std::min(100.f, list.percent().x + arrowPercent), 0}, scrollSeconds, true);
    }

    void LoadSelectedIcon() {
        TableRow row = GetScienceInfo(chosen.m_nType, chosen.m_nLevel);
        ScienceStateType state = stateOf(chosen);
        setIcon("Image_equip", iconOf(chosen));
        setText("Label_TechName", row.text("TechName"));
        setText("Label_Level", fmt::format("Lv:{}", chosen.m_nLevel));
        setText("Label_TechExplain", row.text("TechDes"));
        showState(state);
        showProgress(state);
        showPrice(subview("Panel_money"), priceFor(row.id<ConsumeId>("UpConsumeID")));
        state == lijiwangcheng ? CountDownTime(chosen.m_time) : research.stop();
    }

    void showState(ScienceStateType state) {
        setShown("Panel_money", state == Zhuzi);
        setShown("Panel_tech", state == Yanfa);
        setShown("Panel_time", state == lijiwangcheng);
        setShown("Label_most", state == highest);
        setShown("Button_btn", state != highest);

        auto offer = [this](std::string_view status, std::string_view caption, bool allowed) {
            setText("Label_IsTech", status);
            setText("Button_btn", caption);
            setEnabled("Button_btn", allowed);
            setColour("Button_btn", allowed ? allowedCaption : barredCaption);
        };
        switch (state) {
            case Zhuzi: return offer("可注资", "注资", may(n_GolbPosition(), Right::Fund));
            case Yanfa: return offer("可研发", "研发", may(n_GolbPosition(), Right::Research));
            case lijiwangcheng: return offer("研发中", "立即完成", true);
            default: return setText("Label_IsTech", "科技已达到最高级");
        }
    }

    /// Draws the bar with one segment per funding.
    void showProgress(ScienceStateType state) {
        Count need = GetSItemNeedCount(chosen.m_nType, chosen.m_nLevel);
        setShown("Image_bar", need > 0);
        if (need == 0) return;
        auto& bar = widget<LoadingBar>("ProgressBar_5");
        bar.percent = state == Zhuzi ? percentFull(need - GetNeedNum(chosen), need) : 100;
        Node& separators = bar.replaceChild(std::make_unique<Node>(), separatorsTag);
        for (Count step = 1; step < need; ++step)
            separators.add<Sprite>("Image/imgres/corps/flap.png").position.x =
                bar.size.width * (float(step) / float(need) - .5f);
    }

    void CountDownTime(Count seconds) {
        // One second more than the text shows, so that 00:00:00 is visible for a second.
        research.start(
            std::min(seconds, longestResearch) + 1,
            [this](Count left) { setText("Label_Needtime", GetTimeString(left - 1)); },
            [this] { researchIsOver(); });
    }

    void researchIsOver() {
        UpdateScienceLevelUI({chosen.m_nType, chosen.m_nLevel + 1});
        Packet_ScienceLevel.send({});
    }

    /// Called at the end of a research, both by the countdown and by the server's push; the second call shows
    /// nothing. Clears the cached research time, so that the countdown does not start again before the new
    /// list arrives.
    void UpdateScienceLevelUI(ScienceLevelUp risen) {
        server_ScienceLevelDB.update([risen](auto& all) {
            for (ScienceRecord& one : all)
                if (one.m_nType == risen.type) one.m_time = one.m_CurAmount = 0;
        });
        bool told = risen.type == announced.type && risen.level == announced.level;
        if (told || risen.type != chosen.m_nType) return;
        announced = risen;
        createTimeLayer("科技升级成功!!!");
    }

    // Player actions.

    void _Click_TeachBtn_CallBack() {
        switch (stateOf(chosen)) {
            case Zhuzi: return Packet_CorpsASSET_INJECTION.ask(life, {chosen.m_nType}, GetConteobile);
            case Yanfa:
                return Packet_CorpsScienceUp.ask(life, {chosen.m_nType}, [this, type = chosen.m_nType] {
                    // A tap on another technology may have selected it before this reply arrived.
                    if (chosen.m_nType == type) UpdateCutTime(*server_CorpsScienceUpDB);
                    GetConteobile();
                });
            default:
                Packet_ScienceLevel.ask(life, {}, [this] {
                    if (stateOf(chosen) == lijiwangcheng) createSpeedUpLayer(life, chosen);
                });
        }
    }

    ListView& list = widget<ListView>("ListView_TechType");
    CellList cells{list, "CorpsTechItem", {}, lastTechnology};
    ScienceRecord chosen;
    ScienceLevelUp announced;
    Countdown research;
};

} // namespace

std::unique_ptr<Screen> createTeachLayer(Science_Type chosen) {
    return std::make_unique<CorpsScienceUpLayer>(chosen);
}

} // namespace legion
