// The earlier mission screens: a board with six kinds of missions, the page of one kind, and a notice. All
// texts are samples.
#include <fmt/format.h>

#include "engine/scroll.h"
#include "engine/shape.h"
#include "game/Common/colors.h"
#include "game/Common/popup.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Retired/screens.h"

using namespace engine;

namespace retired {

namespace {

enum MISSION_TYPE {
    MISSION_COUNTRY = 1,
    MISSION_ARMY,
    MISSION_SHILIAN,
    MISSION_LEVELUP,
    MISSION_RANDOM,
    MISSION_HOPE
};

struct Tile {
    MISSION_TYPE kind;
    std::string_view caption, subtitle;
};
constexpr Tile tiles[] = {
    {MISSION_COUNTRY, "国 家 任 务", "21:00 发布国家任务"},
    {MISSION_ARMY, "军 团 任 务", "由军团长发布任务"},
    {MISSION_SHILIAN, "试 炼 任 务", "由国王发布任务"},
    {MISSION_LEVELUP, "升 级 任 务", "由国王发布任务"},
    {MISSION_RANDOM, "随 机 任 务", "随机出发,全凭运气"},
    {MISSION_HOPE, "敬 请 期 待", ""},
};
constexpr int sampleRows = 4, pageTag = 71;

class MissionAppLayer : public Popup {
public:
    explicit MissionAppLayer(Life& opener) : Popup(opener, "Image/MissionAppointmentLayer.json") {
        onTap("Image_Click", [this] { remove(); }, false);
    }
};

class MissionContentLayer : public Screen {
public:
    explicit MissionContentLayer(const Tile& tile) : Screen("Image/MissionContentLayer.json") {
        onTap("Button_Return", [this] { remove(); });
        setText("Label_title", tile.caption);
        showPersonal(widget<ListView>("ScrollView_Personal"));
        showCountry(widget<ListView>("ListView_Country"));
    }

private:
    static void showPersonal(ListView& list) {
        list.append(Layout::load("MissionPersonalTitle"));
        for (int number = 1; number <= sampleRows; ++number) {
            View row(list.append(Layout::load("Image/MissionPersonalItem.json")));
            row.node().tag = TAG_GRID_ADD + number;
            for (const char* corner : {"Image_Corn_1", "Image_Corn_2"}) row.setShown(corner, number == 1);
            for (const char* corner : {"Image_Corn_3", "Image_Corn_4"})
                row.setShown(corner, number == sampleRows);
        }
        list.append(Layout::load("MissionDescription"));
    }

    static void showCountry(ListView& list) {
        constexpr float halfOfName = 40;
        for (int number = 1; number <= sampleRows; ++number) {
            View row(list.append(Layout::load("Image/MissionCountryItem.json")));
            row.onTap("Button_FindCity", [] { war::OpenCountryWarMap(CityId(19)); })
                .add(line({-halfOfName, -14}, {halfOfName, -14}, kit::pine, 2));
        }
        list.append(Layout::load("Image/MissionOtherItem.json"));
    }
};

class MissionLayer : public Screen {
public:
    MissionLayer() : Screen("Image/MissionMainLayer.json") {
        onTap("Button_Return", [this] { remove(); });
        for (const Tile& tile : tiles) {
            View shown = subview(fmt::format("Image_CountryMission_{}", int(tile.kind)));
            shown.node().tag = tile.kind;
            shown.setText("Label_title", tile.caption);
            shown.setText("Label_subtitle", tile.subtitle);
            shown.setShown("Image_bg", tile.kind != MISSION_HOPE);
            shown.onTap([this, &tile] {
                if (tile.kind == MISSION_ARMY)
                    showPopup<MissionAppLayer>(life, layerDialog_Tag);
                else if (tile.kind != MISSION_HOPE)
                    PushUILayer<MissionContentLayer>(pageTag, tile);
            });
        }
    }
};

} // namespace

void CreateMissionLayer() { PushUILayer<MissionLayer>(layerMissionNormal_tag); }

} // namespace retired
