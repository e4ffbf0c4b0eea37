// What lords can change about themselves: name, figure and kingdom.
#include "game/Network/packet/account.h"

#include "game/Main/Corps/CorpsLogic.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Rules/names.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/others.h"
#include "server/world/war.h"

static const Feature accountAnswers([](Answers& answers) {
    answers.on(Packet_ChangeName, [](Player& player, std::string name) -> Reply {
        MainDataRecord& main = player.main;
        if (faultOfName(name) || name == main.name || lordNamed(name).id) return {{11}};
        ConsumeId cost = profile::renameCost(main);
        if (cost && pay(player, price(cost, main.NameTimes))) return {{1023}};
        ++main.NameTimes;
        main.name = name;
        return reply();
    });

    answers.on(Packet_SaveModel, [](Player& player, GeneralId figure, ImageId head) {
        if (figure && !table("general").getDataById(figure)) return refuse(0);
        if (!table("resimg").getDataById(head) && !table("general").getDataById(head.value)) return refuse(0);
        player.main.nModeID = figure;
        player.main.nHeadID = head;
        return reply();
    });

    answers.on(Packet_GetCountryFight, [](Player& player) {
        auto [wei, shu, wu] = powersOf(player);
        return reply(wei, shu, wu);
    });

    answers.on(Packet_TreasonCountry, [](Player& player, int country) -> Reply {
        if (country < 1 || country > 3 || country == player.main.nCountry) return {{1077}};
        if (player.clock.date().weekday != 1) return {{1078}};
        auto [wei, shu, wu] = powersOf(player);
        if (legion::CheckCountryPower(country, wei, shu, wu)) return {{1058}};
        if (ConsumeId cost = profile::treasonCost(country); cost && pay(player, price(cost))) return {{1023}};
        player.main.nCountry = country;
        return reply();
    });
});
