// Texts are measured and cut in characters, never in bytes.
#include "game/Main/Chat/ChatLogic.h"

#include <fmt/format.h>

#include "game/Base/words.h"
#include "game/Main/Chat/ChatData.h"
#include "game/serverDB/DataTable.h"

namespace chat {

std::string fitToSend(std::string_view text) { return std::string(firstCharacters(text, longestText)); }

std::string withoutLastCharacter(std::string_view text) {
    auto signs = engine::characters(text);
    return signs.empty() ? std::string() : std::string(text.data(), signs.back().data());
}

std::string faceCode(int face) { return fmt::format("*{:02}", face); }

ItemId GetConsumItem() { return ItemId(globalParameter("WordChatCons", 2)); }

StripLine UpdateTypeTextColor(const Line& line) {
    constexpr engine::Colour red{255, 110, 90}, pale{214, 160, 150}, green{75, 176, 43},
        violet{150, 148, 245}, pink{217, 90, 154};
    const std::string& name = line.SenderName;
    std::string speaks = name + ": ";
    switch (line.ChannelID) {
        case E_CHAT_SYSTEM: return {"[系统]" + speaks, red, red};
        case E_CHAT_WORLD: return {"[世界]" + speaks, pale, line.ChatType ? red : pale};
        case E_CHAT_GUILD: return {"[军团]" + speaks, green, green};
        case E_CHAT_TEAM: return {"[国家]" + speaks, violet, violet};
        case E_CHAT_PRIVATE:
            return {
                line.own ? "[私聊]我对" + line.addressee + "说: " : "[私聊]" + name + "对你说: ", pink, pink};
    }
    return {};
}

} // namespace chat
