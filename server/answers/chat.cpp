// The chat: every word comes back as a line that all can read. A word to the world costs a free one of the
// day or an item, and needs a pause after the last.
#include "game/Network/packet/chat.h"

#include "engine/utf8.h"
#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/army.h"
#include "server/world/others.h"

namespace {

struct Spoken {
    static constexpr auto name = "chat";
    Count last = 0; ///< when the lord spoke to the world
};

constexpr Count restTime = 10; ///< seconds between two words to the world
constexpr std::size_t longest = 30;

} // namespace

template <>
inline constexpr auto wire<Spoken> = std::tuple{&Spoken::last};

void answerChat(Answers& answers) {
    answers.on(Packet_GetChatInfo,
               [](Player& player, E_CHAT_TYPE channel, std::string partner, std::string text) -> Reply {
                   auto characters = engine::characters(text);
                   if (channel < E_CHAT_WORLD || channel > E_CHAT_PRIVATE || text.empty() ||
                       characters.size() > longest)
                       return refuse(1);
                   MainDataRecord& main = player.main;
                   if (channel == E_CHAT_PRIVATE && partner.empty()) return refuse(2);
                   if (channel == E_CHAT_GUILD)
                       return main.nCorps ? reply() : refuse(1060); // the client shows this line by itself
                   if (channel == E_CHAT_WORLD) {
                       Count& last = player.kept<Spoken>().last;
                       if (Count left = last + restTime - player.clock.now(); left > 0)
                           return {{0, 1236, left}};
                       if (main.ChatNum > 0)
                           --main.ChatNum;
                       else if (!player.addItem(ItemId(setting("WordChatCons", 2)), -1))
                           return refuse(1023);
                       last = player.clock.now();
                   }
                   return replyFields(ChatRecord{channel, player.id, main.name, main.vip, main.level,
                                                 player.clock.now(), main.nHeadID, "0", text});
               });

    answers.on(Packet_GetGamerInfo, [](Player& player, PlayerId id) {
        const MainDataRecord& main = player.main;
        if (id == player.id)
            return replyFields(GamerInfo{id, main.level, main.vip, main.nHeadID, main.power, main.name,
                                         main.corpsName, "0"});
        OtherLord other = otherLord(id);
        if (!other.id) return refuse(2);
        return replyFields(GamerInfo{id, other.level, other.level / 10, other.head, power(other.lineUp()),
                                     other.name, other.corps, "0"});
    });
}
