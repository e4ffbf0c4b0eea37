// The ring around a tapped city: buttons for orders below, the teams that can be sent there above, and the
// flags of the countries that fight for it. All but the flags follow the changes of cities and teams.
#include <fmt/format.h>

#include <algorithm>

#include "game/Common/colors.h"
#include "game/Main/CountryWar/AtkCity/AtkCityScene.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/Hud/rules.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Main/CountryWar/operations.h"
#include "game/serverDB/siege.h"

using namespace engine;

namespace war {

namespace {

constexpr double growSeconds = .1, flightSeconds = .2, popSeconds = .2;
constexpr int flagsOfSide = 3;
constexpr float titleRoom = 144, flagPitch = 78;

/// Positions of the teams' portraits, relative to the middle of the ring.
std::vector<Vec> GetWJPosTabByNum(std::size_t heads) {
    switch (heads) {
        case 1: return {{0, 134}};
        case 2: return {{-106, 82}, {108, 82}};
        case 3: return {{-121, 38}, {0, 134}, {124, 38}};
        default: return {{-121, 38}, {-48, 131}, {53, 131}, {124, 38}};
    }
}

/// Grows a node from nothing to its full size, `after` seconds from now.
void pop(Node& node, double after) {
    node.scale = {};
    node.run(sequence(wait(after), scaleTo(popSeconds / 2, 1.1f), scaleTo(popSeconds / 2, 1)));
}

void flyOut(Node& node, Vec from, double after) {
    Vec place = std::exchange(node.position, from);
    node.run(sequence(wait(after), moveTo(flightSeconds, place)));
}

class ClickCityLayer : public Screen {
public:
    ClickCityLayer(CountryWarScene& map, CityId city)
        : Screen("ClickCityLayer"), map(map), city(city), forcesKnown(!peaceful()) {
        wireButtons();
        UpdateCityUI();
        open();
        life.keep(map.state.cityChanged.listen([this](CityId) { UpdateCityUI(); }));
        life.keep(map.state.teams.changed.listen([this](TeamId) { showHeads(); }));
    }

private:
    bool peaceful() const { return front().cities.GetCityState(city) == COUNTRYWAR_CITY_PEACE; }

    void wireButtons() {
        onTap("btn_zj", [this] { map.zhaoji(city); });
        onTap("btn_gz", [this] { ToGuanZhan(map, city); });
        onTap("btn_js", [this] { giveOrder(); });
        onTap("btn_tj", [this] {
            ToGetWarTCList(life, map, city, E_CityEventState_Dart, [this] { map.tujin(city); });
        });
        onTap("btn_ct", [this] {
            ToGetWarTCList(life, map, city, E_CityEventState_Retreat, [this] { map.chetui(city); });
        });
    }

    void giveOrder() {
        if (front().contested(city)) map.xuezhan(city);
    }

    void UpdateCityUI() {
        bool own = front().owns(city), peace = peaceful();
        COUNTRY_TYPE owner = front().cities.GetCityCountry(city);
        setText("label_cityName",
                isKingdom(owner)
                    ? fmt::format("【{}】{}", GetCountryNameByIndex(owner), GetCityNameByCityID(city))
                    : std::string(GetCityNameByCityID(city)),
                titleRoom);
        setEnabled("btn_gz", !peace);
        setGrey("btn_gz", peace);
        subview("btn_gz").setColour("label_caption", peace ? kit::greyText : kit::light);
        setShown("btn_js", !peace || !own);
        subview("btn_js").setText("label_caption", orderWord(front().GetCurActType(city)));
        setShown("btn_tj", !peace);
        setShown("btn_ct", !peace);
        setShown("img_country_bg_info", !peace && forcesKnown);
        showHeads();
    }

    /// Redrawn portraits miss a tap that has begun, so they are only redrawn when the list of teams changes.
    void showHeads() {
        Node& ring = widget("img_click_bg");
        auto able = map.state.teams.GetWJByCity(city);
        if (std::exchange(offered, able) == able) return;
        auto places = GetWJPosTabByNum(offered.size());
        ring.removeChildren();
        for (std::size_t place = 0; TeamId team : offered) {
            auto loaded = Layout::load("ClickCityHead");
            if (!loaded) return;
            loaded->position = places.at(place++);
            View head(ring.add(std::move(loaded), 0, TAG_GRID_ADD + int(place)));
            const TeamRecord& record = map.state.teams.record(team);
            head.setIcon("img_head", teamIcon(record));
            head.setText("img_type", markOf(team));
            head.setNumber("label_level", record.TeamLevel);
            head.onTap("img_head", [this, team] { map.PlayerMove(team, city); });
        }
    }

    /// Shows the buttons and the mark between the flags at once, then the teams' portraits, then one flag
    /// after the other.
    void open() {
        Node& ring = widget("img_click_bg");
        ring.scale = {};
        ring.run(scaleTo(growSeconds, 1));
        Vec middle = widget("btn_zj").position;
        for (auto& button : widget("Panel_buttons").children()) flyOut(*button, middle, 0);

        double time = forcesKnown ? popSeconds : 0;
        for (auto& head : ring.children()) {
            flyOut(*head, {}, time);
            head->visible = false;
            head->run(sequence(wait(time), show()));
            pop(View(*head).widget("Panel_marks"), time + flightSeconds);
        }
        if (forcesKnown) showForces(ring.children().empty() ? time : time + flightSeconds);
    }

    void showForces(double time) {
        // The panel is above or below the ring, wherever the screen has more room.
        Node& panel = widget("img_country_bg_info");
        float middle = widget("img_click_bg").position.y;
        if (placeOf(city).y > map.window().middle().y + 1) panel.position.y = 2 * middle - panel.position.y;

        pop(widget("img_vs"), 0);
        auto showForce = [&](Sprite& flag, Label& teams, const CityForce& force) {
            flag.visible = force.nCityState;
            if (!flag.visible) return;
            flag.setPicture(GetCountryPathByTag(force.nCityState));
            teams.setText(std::to_string(force.nCityNum));
            pop(flag, std::exchange(time, time + popSeconds));
        };
        const CityForces& forces = *server_getCityFightCountryInfo;
        // The plate has room for one country on each side, and grows to the left for more attackers.
        float more = flagPitch *
                     float(std::clamp<Count>(std::ssize(forces.of(WarSide::Attackers)), 1, flagsOfSide) - 1);
        widget("img_plate").size.width += more;
        widget("img_plate").position.x -= more / 2;
        for (int place = 1; place <= flagsOfSide; ++place)
            showForce(widget<Sprite>(fmt::format("img_my_city_{}", place)), // {} = 1..3
                      widget<Label>(fmt::format("label_my_num_{}", place)), // {} = 1..3
                      nthOrEmpty(forces.of(WarSide::Attackers), place));
        showForce(widget<Sprite>("img_anemy_city"), widget<Label>("label_enemy_num"),
                  nthOrEmpty(forces.of(WarSide::Defenders), 1));
    }

    CountryWarScene& map;
    const CityId city;
    const bool forcesKnown;      ///< the forces are requested only when the player taps a contested city
    std::vector<TeamId> offered; ///< the teams whose portraits are shown
};

} // namespace

std::unique_ptr<Node> CreateClickCityLayer(CountryWarScene& map, CityId city) {
    return std::make_unique<ClickCityLayer>(map, city);
}

} // namespace war
