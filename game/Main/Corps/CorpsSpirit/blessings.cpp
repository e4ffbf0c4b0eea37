// The replies to a tribute and a blessing do not say whether the beast can bless now. So after both, the
// state of all beasts is requested, which updates the temple.
#include "game/Main/Corps/CorpsSpirit/blessings.h"

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/popup.h"
#include "game/Common/tabs.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsMercenary/cards.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/spirit.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace legion {

namespace {

using Hire = std::function<void()>;

constexpr TipId contractOver{1491}, tributeQuestion{1493}, blessed{1635};
constexpr std::string_view cardNames[] = {"Imageitem1", "Imageitem1_0", "Imageitem1_1", "Imageitem1_2"};

/// Describes a beast, its blessing and the reward, in a window that contains the layout CorpsSpiritWords.
void describe(View window, SpiritBeastIndex beast) {
    constexpr float width = 420;
    auto write = [](std::string_view markup) { return fmt::format("|color|100,49,24||size|20|{}", markup); };
    TableRow row = rowOf(beast);
    window.setText("Label_name", fmt::format("{}:", row.text("MonsterName")));
    window.setMarkup("Label_r1", write(row.text("MonsterDesc")), width);
    window.setMarkup("Label_r2", write(row.text("RepuDesc")), width);
    showBlessingReward(window, beast);
}

class ExplainLayer : public Popup {
public:
    ExplainLayer(Life& opener, SpiritBeastIndex beast)
        : Popup(opener, "CorpsSpitritExplain", "Image_bg", "Button_return") {
        describe(*this, beast);
        widget("place_beast").add<Figure>(spiritFigure).play(GetNormalSpiritAnimation(beast));
        onTap("Button_certain", [this] { remove(); });
    }
};

class BlessLayer : public Popup {
public:
    BlessLayer(Life& opener, SpiritBeastIndex beast, Hire hire)
        : Popup(opener, "CorpsSpiritBles", "Image_bg", "Button_return") {
        const MainDataRecord& lord = *server_mainDB;
        teams = *server_MercenaryInfoDB;
        teams.insert(teams.begin(), {lord.name, lord.level, 1, lord.nModeID, lord.power, 1, 0, {}});
        teams.resize(std::size(cardNames));

        std::vector<Node*> cards;
        for (std::size_t place = 0; place < teams.size(); ++place) {
            View card = subview(cardNames[place]);
            drawCard(card, teams[place], hire);
            cards.push_back(&card.node());
        }
        choice.emplace(cards, [](int) {});
        choice->mayOpen = [this](int place) {
            const MercenaryRecord& team = nthOrEmpty(teams, place + 1);
            if (team.id && team.times <= 0) ShowCommonTips(contractOver);
            return team.id && team.times > 0;
        };
        choice->choose(0);
        onTap("Button_certain", [this, beast] {
            Packet_AniBless.ask(
                life, {beast, choice->chosen() + 1}, [this, beast] { ShowRewardLayer(beast); },
                closeIfConnectionLost());
        });
    }

private:
    static void drawCard(View card, const MercenaryRecord& team, const Hire& hire) {
        card.setShown("Panel_team", team.id != 0);
        card.setShown("Panel_empty", team.id == 0);
        card.setShown("Image_end", team.id && team.times <= 0);
        if (team.id) showLeader(card, team);
        card.onTap("Button_1", hire);
    }

    void ShowRewardLayer(SpiritBeastIndex beast) {
        remove();
        Packet_AniGetPerstige.send({});
        GetConteobile();
        createGetGoods(opener, blessingReward(beast), [beast] {
            AudioUtil::PlayBtnClick();
            ShowCommonTips(blessed, {soulName(beast)});
        });
    }

    std::vector<MercenaryRecord> teams; ///< the lord's own team, then his mercenaries
    std::optional<Tabs> choice;
};

class LegionBeastLayer : public Popup {
public:
    LegionBeastLayer(Life& opener, Count gathered, Hire hire)
        : Popup(opener, "CorpsSpitritBH", "Image_bg", "Button_BHreturn"), tribute(rowOf(beast), gathered) {
        describe(*this, beast);
        life.keep(server_AniInfoDB.changed.listen([this](Change) { show(server_AniInfoDB->Cue_Per); }));
        showOffer();
        onTap("Button_zhuzhan", [this, hire] { tribute.complete() ? bless(hire) : pay(); });
        Packet_AniBHMRobot.askQuietly(life, {}, [this] { showTeam(*this, *server_AniBHMRobot); });
    }

private:
    static constexpr SpiritBeastIndex beast = SpiritBeast_Corps;

    void show(Count gathered) {
        tribute = {rowOf(beast), gathered};
        showOffer();
    }
    void showOffer() { setText("Button_zhuzhan", tribute.complete() ? "灵兽助战" : "获取贡品"); }

    void pay() {
        offerTribute(life, beast, tribute, [this] { show(*server_AniCurPer); });
    }

    void bless(const Hire& hire) {
        Packet_CorpsYetMercenary.ask(life, {}, [this, hire] {
            remove();
            showPopup<BlessLayer>(opener, layerSpiritGoldTag, beast, hire);
        });
    }

    Tribute tribute;
};

} // namespace

TableRow rowOf(SpiritBeastIndex beast) {
    return GetSpiritInfoByLevel(beast, GetScienceLevel(E_SCIENCE_TYPE_CORPS_ANIMAL));
}

Gains blessingReward(SpiritBeastIndex beast) {
    Gains gains = GetRewardTable(rowOf(beast).id<RewardId>("MosterRewardID"));
    if (!gains.coins.empty()) gains.coins.resize(1);
    if (!gains.items.empty()) gains.items.resize(1);
    return gains;
}

void showTribute(View place, const Tribute& tribute) {
    place.widget<LoadingBar>("ProgressBar_bar").percent = float(100 * tribute.progress());
    place.setText("Label_bar", fmt::format("{}/{}", tribute.prestige, tribute.ReputCost));
}

void showBlessingReward(View place, SpiritBeastIndex beast) {
    constexpr float room = 200;
    auto show = [place](auto reward) {
        place.setIcon("Image_item", reward.id);
        explain(place.widget("Image_item"), reward.id);
        place.setText("Label_rewardname", fmt::format("{}X{}", infoOf(reward.id).name, reward.count), room);
    };
    Gains gains = blessingReward(beast);
    if (!gains.coins.empty())
        show(gains.coins[0]);
    else if (!gains.items.empty())
        show(gains.items[0]);
}

void explainBeast(Life& opener, SpiritBeastIndex beast) {
    showPopup<ExplainLayer>(opener, layerSpiritGoldTag, beast);
}

void offerTribute(Life& life, SpiritBeastIndex beast, const Tribute& tribute, std::function<void()> paid) {
    confirm(life, tributeQuestion, {tribute.gold(), soulName(beast)}, [&life, beast, tribute, paid] {
        // If the temple has risen to its next level meanwhile, the beast demands more.
        Tribute now(rowOf(beast), tribute.prestige);
        if (now.gold() != tribute.gold()) return offerTribute(life, beast, now, paid);
        Packet_AniTribute.askQuietly(life, {beast, TributeKind::Gold}, [paid] {
            Packet_AniGetPerstige.send({});
            GetConteobile();
            callBack(paid);
        });
    });
}

void chooseBlessedTeam(Life& opener, SpiritBeastIndex beast, Hire hire) {
    Packet_CorpsYetMercenary.ask(opener, {}, [&opener, beast, hire] {
        showPopup<BlessLayer>(opener, layerSpiritGoldTag, beast, hire);
    });
}

void showLegionBeast(Life& opener, Hire hire) {
    Packet_AniGetInfo.ask(opener, {SpiritBeast_Corps}, [&opener, hire] {
        showPopup<LegionBeastLayer>(opener, layerSpiritGoldTag, server_AniInfoDB->Cue_Per, hire);
    });
}

} // namespace legion
