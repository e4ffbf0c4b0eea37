// The legion's earlier log: all events in one list, under today's date.
#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/cells.h"
#include "game/Common/markup.h"
#include "game/Common/popup.h"
#include "game/Network/packet/corps.h"
#include "game/Retired/screens.h"

using namespace engine;

namespace retired {

namespace {

std::string lineOf(const CorpsEventRecord& event) {
    // Light text, because the background is a dark strip.
    const std::string words = "|color|233,180,114||size|20|";
    std::string time = "|color|253,235,200||size|20|" + timeOfDay(GetDate(event.time));
    std::string name = "|color|255,234,19||size|20|" + plain(event.playerName);
    auto lineWithName = [&](std::string_view what) {
        return fmt::format("{}    {}      {}{}", time, name, words, what);
    };

    switch (event.eventID) {
        case CorpsEvent::Joined: return lineWithName("加入军团");
        case CorpsEvent::Left: return fmt::format("{}  {}      {}退出军团", time, name, words);
        case CorpsEvent::LevelUp: return fmt::format("{}        {}军团升级", time, words);
        case CorpsEvent::Appointed: {
            const std::vector<std::string_view> posts{
                "被任命为副将", "被任命为护法", "被任命为圣女", "被撤为帮众"};
            std::string_view post = nthOrEmpty(posts, event.eventParam1);
            return post.empty() ? "加入军团" : lineWithName(post);
        }
        case CorpsEvent::Removed: return lineWithName("被罢免军团职位");
        case CorpsEvent::Contributed:
            return fmt::format("{}    {}捐献了军团贡献 {}{}", time, name, words, event.eventParam1);
        default: return {};
    }
}

class CorpsDynamicLayer : public Popup {
public:
    explicit CorpsDynamicLayer(Life& opener)
        : Popup(opener, "Image/CorpsDynamic.json", "Image_bg", "Button_return") {
        Packet_CorpsDynamic.ask(life, {}, [this] { showEvents(); });
    }

private:
    void showEvents() {
        Date today = Stage::current().clock.date();
        setShown("Image_date", !server_CorpsDynamicDB->empty());
        setText("Image_date", fmt::format("{}月{}日", today.month, today.day));
        CellList rows{widget<ListView>("ListView_Dynamic"), "Image/CorpsDynamicItem.json"};
        rows.fill(*server_CorpsDynamicDB, [](View row, const CorpsEventRecord& event) {
            row.setMarkup("Label_line", lineOf(event), 400);
        });
        rows.scrollTo(int(server_CorpsDynamicDB->size()) - 1);
    }
};

} // namespace

void showDynamicLayer(Life& opener) { showPopup<CorpsDynamicLayer>(opener, layerCorpsMemberTag); }

} // namespace retired
