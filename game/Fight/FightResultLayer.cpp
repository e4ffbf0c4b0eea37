// A victory is shown only after the server has accepted it, because only then the lord gets the rewards. A
// defeat is shown at once, but cannot be closed before the server's reply.
#include "game/Fight/FightResultLayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/scroll.h"
#include "game/Audio/AudioUtil.h"
#include "game/Base/kinds.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/screen.h"

#include "game/Common/tutorial.h"
#include "game/Fight/Battle.h"
#include "game/Fight/FightDataLayer.h"
#include "game/Network/packet/dungeon.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/dungeon.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace fight {
namespace {

constexpr TipId reportRefused{1700};
constexpr std::string_view lordExperience = "主将经验";
constexpr std::string_view resultEffects = "Fight_Win_001_lq";
constexpr Vec bannerPlace{570, 560};
constexpr int mostStars = 3, starTag = 10;
constexpr struct {
    Vec place;
    float scale;
} starPlaces[mostStars] = {{{75, 15}, .85f}, {{150, 0}, 1}, {{225, 15}, .85f}};
constexpr float itemPitch = 90, itemSize = 80, amountRoom = 60;
constexpr double barTime = 1;

/// Adds up the counts of equal items.
std::vector<ItemAmount> merged(std::vector<ItemAmount> items, const std::vector<ItemAmount>& more) {
    items.insert(items.end(), more.begin(), more.end());
    std::vector<ItemAmount> sums;
    for (const ItemAmount& item : items) {
        auto known = std::ranges::find(sums, item.id, &ItemAmount::id);
        if (known == sums.end())
            sums.push_back(item);
        else
            known->count += item.count;
    }
    std::erase_if(sums, [](const ItemAmount& sum) { return sum.count == 0; });
    return sums;
}

std::string_view layoutOf(const BattleData& record) {
    if (record.m_FightResult == FightResult::Won) return "Image/FightResultWinLayer.json";
    return record.IsPKScene() ? "Image/FightResultFailLayerByBiwu.json" : "Image/FightResultFailLayer.json";
}

RewardId rewardOf(const BattleData& record) {
    if (record.IsPKScene()) return record.m_pk_rewardID;
    return table("point").getDataById(record.m_checkpointID).id<RewardId>("RewardID");
}

class FightResultLayer : public Screen {
public:
    FightResultLayer(const Battle& battle, std::function<void()> next, std::function<void()> unreported)
        : Screen(layoutOf(battle.record)),
          origin(battle.record.origin),
          contest(battle.record.IsPKScene()),
          won(battle.record.m_FightResult == FightResult::Won),
          pStar(won ? battle.record.GetBattleFight_Star() : -1),
          gains(GetRewardTable(rewardOf(battle.record))),
          pFightOutPutData(battle.log().GetBattleFight_Damage_Data()),
          next(std::move(next)),
          unreported(std::move(unreported)) {
        gains.items = merged(std::move(gains.items), battle.GetDropData());
        visible = !won;
        contest ? fill() : report();
    }

private:
    void report() {
        auto taken = [this] { fill(); };
        auto refused = [this](int code) {
            // The connection broke: send the report again. If the first report did arrive, the server refuses
            // the second. The result is then already in the campaign's data, so the screen can be shown.
            if (code == connectionLost) return resent = true, report();
            if (resent && recorded()) return fill();
            ShowCommonTips(life, reportRefused, {}, [this](bool again) { again ? report() : unreported(); });
        };
        if (GetBGuide())
            PostPacket(life, origin.point == PointIndex(2)   ? Enum_NewGuide_Type_11
                             : origin.point == PointIndex(3) ? Enum_NewGuide_Type_12
                                                             : Enum_NewGuide_Type_10);
        Packet_BattleEnd.ask(life, {origin.scene, origin.point, pStar}, taken, refused);
    }

    /// Whether the campaign already contains this result. After a reconnect the campaign is requested before
    /// the report is sent again, so the campaign's data is up to date.
    bool recorded() const {
        using enum DungeonsType;
        return std::ranges::any_of(std::array{Normal, Elite, Activity, ClimbingTower}, [this](auto type) {
            return server_fubenDB->GetPointStars(type, origin.scene, origin.point) >= Count(pStar);
        });
    }

    void fill() {
        onTap("Button_see_data", [this] { showFightData(life, pFightOutPutData); });
        onTap("Button_next_level", next);
        if (won || contest) showLord();
        if (won) showItems(), showBanner();
        visible = true;
        AudioUtil::current().playEffect(won ? "audio/win.mp3" : "audio/fail.mp3");
    }

    void showLord() {
        setIcon("Image_head_icon", playerIcon());
        setText("Label_level", fmt::format("Lv.{}", server_mainDB->level));
        Count experience = 0;
        int slot = 0;
        for (auto [coin, amount] : gains.coins) {
            if (infoOf(coin).name == lordExperience) {
                experience = amount;
                continue;
            }
            std::string place = fmt::format("Image_Coin_{}", ++slot); // {} = 1..5
            setPicture(place, infoOf(coin).picture);
            setShown(place, true);
            subview(place).setText("Label_amount", std::to_string(amount), amountRoom);
            explain(widget(place), coin);
        }
        showExperience(experience);
    }

    /// The experience from this battle is only shown as text: the lord's total already includes it.
    void showExperience(Count gain) {
        setText("Image_35", fmt::format("+ {}", gain));
        bool highest = server_mainDB->level >= MAX_PLAYER_LEVEL;
        Count need = highest ? 0 : table("expand").getDataById(server_mainDB->level).number("Exp");
        Count have = highest ? 0 : server_mainDB->exp;
        auto& bar = widget<LoadingBar>("ProgressBar_exp");
        auto settle = [&bar, need](Count rest) {
            need > 0 ? bar.fillTo(std::min(100.f, 100 * float(rest) / float(need)), barTime)
                     : bar.fillTo(0, .1);
        };
        if (have <= need) return settle(have);
        bar.fillTo(100, barTime, [&bar, settle, rest = have - need] {
            bar.percent = 0;
            settle(rest);
        });
    }

    void showItems() {
        auto& strip = widget<ScrollView>("ScrollView_Award");
        float width = itemPitch * float(gains.items.size());
        strip.setInnerSize({width, strip.size.height});
        Vec place{std::max(0.f, strip.size.width - width) / 2 + itemPitch / 2, strip.size.height / 2};
        for (ItemAmount item : gains.items) {
            auto& cell = strip.add<Sprite>();
            cell.name = "item";
            cell.size = {itemSize, itemSize};
            cell.fixed = true;
            cell.position = place;
            Icon icon(item.id);
            icon.count = fmt::format("x{}", item.count);
            MakeHeadIcon(cell, icon);
            explain(cell, item.id);
            place.x += itemPitch;
        }
        setShown("Label_nothing", gains.items.empty());

        auto& slider = widget<Slider>("Slider_29");
        slider.visible = width > strip.size.width;
        slider.onChange = [&strip](float percent) { strip.scrollTo({percent, 0}); };
        strip.onScroll = [&strip, &slider](Scroll) {
            slider.setPercent(std::clamp(strip.percent().x, 0.f, 100.f));
        };
    }

    void showBanner() {
        Node& panel = widget("Panel_FightResultWin");
        GetAnimationByName(panel, resultEffects, "Animation1", bannerPlace, [this, &panel] {
            GetAnimationByName(panel, resultEffects, "Animation2", bannerPlace);
            if (!contest && pStar > 0) showStar(0);
        });
    }

    void showStar(int index) {
        Node& row = widget("Panel_stars");
        row.visible = true;
        AudioUtil::current().playEffect("audio/1star_fight_win.mp3");
        Figure& star = row.replaceChild(std::make_unique<Figure>(resultEffects), starTag + index);
        star.name = "star";
        star.position = starPlaces[index].place;
        star.scale = Vec{1, 1} * starPlaces[index].scale;
        star.play("Animation3");
        if (index + 1 == mostStars) {
            for (int each = 0; each < mostStars; ++each)
                row.child<Figure>(starTag + each)->play("Animation4");
        } else if (index + 1 < pStar) {
            star.onMovement = [this, &star, index](MovementEvent what, const std::string&) {
                if (what != MovementEvent::Complete) return;
                star.onMovement = {};
                showStar(index + 1);
            };
        }
    }

    const Origin origin;
    const bool contest, won;
    const int pStar;     ///< stars, 0 to 3; -1 after a defeat
    bool resent = false; ///< the connection broke before the reply, so the report was sent again
    Gains gains;
    const std::vector<FightDamageStat> pFightOutPutData;
    const std::function<void()> next, unreported;
};

} // namespace

std::unique_ptr<Node> createFightResultLayer(const Battle& battle, std::function<void()> next,
                                             std::function<void()> unreported) {
    auto screen = std::make_unique<FightResultLayer>(battle, std::move(next), std::move(unreported));
    if (!screen->hasAllWidgets()) return nullptr;
    return screen;
}

} // namespace fight
