// The player cannot choose more items than the lord has, or than the research still needs. At a limit, the
// buttons show a tip.
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceNode.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/countdown.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Common/sources.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Network/packet/science.h"
#include "game/serverDB/item.h"

namespace legion {

namespace {

constexpr TipId noMore{1637}, noFewer{1638}, noItem{1639};

class SpeedUpLayer : public Popup {
public:
    SpeedUpLayer(Life& opener, const ScienceRecord& researched)
        : Popup(opener, "ScienceSpeedUpLayer", "Image_bg") {
        Science_Type type = researched.m_nType;
        setText("Label_name", ReturnScienceName(type, researched.m_nLevel));
        setIcon("Image_shitou", speedUp.item);
        setIcon("Image_yetimg", speedUp.item);
        RegisteGuide(widget("Image_shitou"), speedUp.item);
        RegisteGuide(widget("Image_yetimg"), speedUp.item);
        life.keep(server_itemDB.changed.listen([this](Change) { countItems(); }));
        research.start(researched.m_time, [this](Count left) {
            setText("Label_time", fmt::format("{:02}", left / 60));
            countItems();
        });

        onTap("Button_sunTen", [this] { step(-10, count <= 10); });
        onTap("Button_sub", [this] { step(-1, count <= 2); });
        onTap("Button_add", [this] { step(1, count >= cap); });
        onTap("Button_addTen", [this] { step(10, count + 10 >= held || count >= cap); });
        onTap("Button_certain", [this, type] {
            Packet_CorpsScienceSpeedUp.ask(
                life, {type, count}, [this] { remove(); }, closeIfConnectionLost());
        });
        onTap("Button_return", [this] {
            Packet_ScienceLevel.ask(this->opener, {});
            remove();
        });
        life.keep(server_ScienceLevelUpDB.changed.listen([this, type](Change) {
            if (server_ScienceLevelUpDB->type == type) remove();
        }));
    }

private:
    /// Called again as time passes and when the bag changes: the player can tap the item's icon and go to get
    /// more.
    void countItems() {
        held = server_itemDB->GetItemNumberByTempId(speedUp.item);
        cap = std::min(held, speedUp.enoughFor(research.left()));
        setNumber("Label_yetnum", held);
        choose(count);
    }

    void step(Count by, bool meetsEnd) {
        choose(count + by);
        if (meetsEnd) ShowCommonTips(by < 0 ? noFewer : held > 0 ? noMore : noItem);
    }

    void choose(Count wanted) {
        count = std::max<Count>(1, std::min(wanted, cap));
        setNumber("Label_cumNum", count);
        setNumber("Label_sec", count * speedUp.minutes);
    }

    const SpeedUpItem speedUp = GetSpeedUpDataByID();
    Count held = 0, cap = 0, count = 1;
    Countdown research;
};

} // namespace

void createSpeedUpLayer(Life& opener, const ScienceRecord& researched) {
    showPopup<SpeedUpLayer>(opener, layerSpeedUp_tag, researched);
}

} // namespace legion
