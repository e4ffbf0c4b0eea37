// Everything until the lord enters the game: accounts, worlds, tokens, and creating a lord.
#include "game/Network/packet/login.h"

#include "game/Rules/names.h"
#include "server/answers.h"
#include "server/guest.h"
#include "server/server.h"
#include "server/world/lords.h"
#include "server/world/others.h"
#include "server/world/progress.h"
#include "server/world/rest.h"
#include "server/world/vip.h"

namespace {

constexpr const char* worlds[] = {"桃园结义", "虎牢关前", "赤壁东风"};

int worldOf(DynamicId id) { return id >= 1 && id <= std::ssize(worlds) ? int(id) : 1; }

Reply letIn(Guest& guest, const std::string& account, int world) {
    Login& login = guest.login(account, world);
    return reply(login.player, 0, 0, login.token, login.gateway);
}

} // namespace

static const Feature loginAnswers([](Answers& answers) {
    answers.on(Packet_GetFtpUrl, [](Guest& guest) { return reply(std::vector{guest.server.updates}); });

    answers.on(Packet_ServerList, [](Guest& guest) {
        std::vector<ServerRow> rows;
        for (const char* name : worlds)
            rows.push_back({"127.0.0.1", guest.server.port(), name, int(rows.size()) + 1});
        return reply(rows);
    });

    answers.on(Packet_LoginGS, [](Guest& guest, std::string account, std::string password, DynamicId world) {
        // The first login of an account registers it.
        if (account.empty() || account == Server::channelPlayer) return refuse(BadAccountName);
        if (password.empty() || !guest.open(account, password)) return refuse(WrongPassword);
        return letIn(guest, account, worldOf(world));
    });

    answers.on(Packet_SDKLogin, [](Guest& guest, std::string user, std::string, DynamicId world) {
        // The channel's player cannot choose a world. The client sends the one that was last chosen, perhaps
        // by somebody with an account.
        int home = guest.worldWithLord(Server::channelPlayer, worldOf(world));
        Reply out = user == guest.server.ticket() ? letIn(guest, Server::channelPlayer, home) : refuse();
        out.replyAs = &Packet_LoginGS;
        return out;
    });

    answers.on(Packet_JoinMS, [](Guest& guest, DynamicId, DynamicId, std::string) {
        return guest.current() ? reply() : refuse();
    });

    answers.on(Packet_LoginMS, [](Guest& guest, DynamicId) -> Reply {
        Login* login = guest.current();
        if (!login) return {{2}};
        guest.enter(*login);
        if (guest.player->main.name.empty()) return reply(1);
        beginDay(*guest.player); // a reconnecting client asks for the dungeons before the lord's data
        return reply(0);
    });

    answers.on(Packet_Heart, [](Player& player) { return reply(player.clock.now()); });

    answers.on(Packet_RandName, [](Player& player, int sex) {
        static constexpr const char* family[] = {
            "赵", "诸葛", "司马", "夏侯", "孙", "周", "马", "陆", "太史", "公孙"};
        static constexpr const char* given[][6] = {{"子龙", "云飞", "伯言", "承志", "破虏", "长风"},
                                                   {"婉儿", "如月", "飞燕", "云裳", "素心", "清歌"}};
        int code = int(player.dice.roll(1, 9999));
        return reply(std::string(family[player.dice.roll(0, 9)]) + given[sex == 2][player.dice.roll(0, 5)],
                     code, int(player.dice.roll(1, 3)), 0, 0, 0);
    });
    answers.on(Packet_CreateCharacter,
               [](Player& player, int sex, ImageId head, std::string name, int, int country) {
                   if (!player.main.name.empty() || faultOfName(name) || lordNamed(name).id || country < 1 ||
                       country > 3)
                       return refuse(BadName);
                   makeNewLord(player, name, sex, head, country);
                   return reply();
               });

    answers.on(Packet_GetBaseData, [](Player& player) {
        beginDay(player);
        countCards(player);
        recover(player);
        return replyFields(player.main);
    });
    answers.eachSecond(recover);
});
