// An earlier popup to join another kingdom. The three flags turn like a carousel, and the one in the middle
// is chosen. The server decides whether the lord may join that kingdom.
#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "engine/shape.h"
#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Common/popup.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/war.h"
#include "game/Retired/screens.h"
#include "game/Rules/costs.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace retired {

namespace {

using profile::GetCountry;
using Carousel = std::array<int, 3>;    ///< the kingdoms from left to right
using Strengths = std::array<Count, 3>; ///< the power of Wei, Shu and Wu

constexpr int desertTag = 500, turningTag = 1, strikeTag = 1;
constexpr std::size_t middle = 1;
constexpr TipId kingdomChanged{1488};
constexpr double turnSeconds = .3;
constexpr std::array<Vec, 3> flagPositions{Vec{254, 409}, Vec{566, 402}, Vec{877, 408}};
constexpr float chosenScale = .9f, sideScale = .72f, behindScale = .6f;
constexpr Colour shaded{150, 150, 150}, strikeColour{179, 31, 2};

/// The short name of a kingdom, such as "魏".
std::string_view GetDeCountry(int country) {
    return GetCountry(country).substr(0, std::string_view("魏").size());
}

/// The order of the flags with the chosen one in the middle.
Carousel GetFlagInfo(int chosen) {
    if (chosen == 1) return {2, 1, 3};
    if (chosen == 3) return {1, 3, 2};
    return {1, 2, 3};
}

/// The order after the right or the left flag has moved to the middle.
Carousel DealCountryTag(bool right, Carousel flags) {
    std::rotate(flags.begin(), right ? flags.begin() + 1 : flags.end() - 1, flags.end());
    return flags;
}

/// For the recommended kingdom, the popup shows this fraction of the price. The built-in server charges the
/// full price.
double GetPriceRatio() { return double(globalParameter("CorpsCamp", 3)) / 1000; }

std::string GetCountryLv(int country) {
    const CountryLevelRecord& own = *server_countryLevelUpDB;
    if (country == server_mainDB->nCountry) return std::to_string(own.Level);
    for (const CountryStanding& enemy : {own.Enemy_1, own.Enemy_2})
        if (enemy.Country == country) return std::to_string(enemy.Level);
    return "";
}

Action Action_MidSide(Vec to, Colour tint, float scale) {
    return together(moveTo(turnSeconds, to), tintTo(turnSeconds, tint), scaleTo(turnSeconds, scale));
}
Action Action_SideToSide(Vec to) {
    return together(moveTo(turnSeconds, to),
                    sequence(scaleTo(turnSeconds / 2, behindScale), scaleTo(turnSeconds / 2, sideScale)));
}
Action ActionBG() { return sequence(fadeTo(turnSeconds / 2, 100), fadeTo(turnSeconds / 2, 200)); }

class UserDesertCountry : public Popup {
public:
    UserDesertCountry(Life& opener, Strengths strengths)
        : Popup(opener, "UserDesertCountry", {}, "btn_back"), strengths(strengths) {
        static constexpr const char* pictures[]{"mark/flag-wei", "mark/flag-shu", "mark/flag-wu"};
        for (std::size_t place = 0; place < countries.size(); ++place) {
            int country = countries[place];
            auto& flag = widget<Sprite>(fmt::format("img_{}", place + 1));
            flag.setPicture(pictures[country - 1]);
            View(flag).onTap([this, country] { turnTo(country); }, false);
            flags[std::size_t(country - 1)] = &flag;
        }
        onTap("btn_dCountry", [this] { DealDesertCountry(countries[middle]); });
        showRows();
        showCost();
    }

private:
    Node& flagAt(std::size_t place) const { return *flags[std::size_t(countries[place] - 1)]; }

    void showRows() {
        for (std::size_t place = 0; place < countries.size(); ++place) {
            View row = subview(fmt::format("Row_{}", place + 1));
            row.setText("Label_level", GetCountryLv(countries[place]));
            row.setNumber("Label_strength", strengths[std::size_t(countries[place] - 1)]);
            row.setShown("img_recommend", countries[place] == recommended);
        }
    }

    void showCost() {
        auto costs = GetExpendData(profile::treasonCost(countries[middle]));
        if (costs.empty()) return;
        bool cheaper = countries[middle] == recommended;
        Count price = costs.front().ItemNeedNum;
        setPicture("img_consume", costs.front().IconPath);
        setText("Label_green", fmt::format("{}", double(price) * (cheaper ? GetPriceRatio() : 1)));
        setShown("Label_red", cheaper);
        setNumber("Label_red", price);
        Node& full = widget("Label_red");
        float height = full.size.height / 2 - 2;
        full.replaceChild(line({0, height}, {full.size.width, height}, strikeColour, 2), strikeTag);
    }

    void turnTo(int country) {
        if (running(turningTag) || country == countries[middle]) return;
        bool right = country == countries.back();
        std::size_t from = right ? 2 : 0, opposite = 2 - from;
        countries = DealCountryTag(right, countries);

        widget("img_bg").run(ActionBG());
        flagAt(middle).run(Action_MidSide(flagPositions[middle], white, chosenScale));
        flagAt(opposite).run(Action_MidSide(flagPositions[opposite], shaded, sideScale));
        flagAt(from).run(Action_SideToSide(flagPositions[from]));
        flagAt(middle).z = 3;
        flagAt(opposite).z = 2;
        flagAt(from).z = 1;
        run(sequence(wait(turnSeconds), call([this] { showRows(); })), turningTag);
        showCost();
    }

    void DealDesertCountry(int country) {
        Packet_TreasonCountry.ask(life, {country}, [this, country] {
            remove();
            ShowCommonTips(kingdomChanged, {GetDeCountry(country)});
        });
    }

    const Strengths strengths;
    const int recommended = int(clientStore().integer("country")); ///< saved at the lord's creation; 0: none
    Carousel countries = GetFlagInfo(GetCountry(recommended).empty() ? server_mainDB->nCountry : recommended);
    std::array<Node*, 3> flags{}; ///< the flags of Wei, Shu and Wu
};

} // namespace

void ToDesertCountry(Life& opener) {
    Packet_GetCountryLevelUpData.ask(opener, {COUNTRY_TYPE(server_mainDB->nCountry)}, [&opener] {
        Packet_GetCountryFight.ask(opener, {}, [&opener](Count wei, Count shu, Count wu) {
            showPopup<UserDesertCountry>(opener, desertTag, Strengths{wei, shu, wu});
        });
    });
}

} // namespace retired
