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

/// Two of these messages expect the reason in place of the status.
static Reply refuseByStatus(Reason why) { return {{int(why)}}; }

static const Feature accountAnswers([](Answers& answers) {
    answers.on(Packet_ChangeName, [](Player& player, std::string name) -> Reply {
        MainDataRecord& main = player.main;
        if (faultOfName(name) || name == main.name || lordNamed(name).id) return refuseByStatus(BadNewName);
        ConsumeId cost = profile::renameCost(main);
        if (cost && pay(player, price(cost, main.NameTimes))) return refuseByStatus(CannotPay);
        ++main.NameTimes;
        main.name = name;
        return reply();
    });

    answers.on(Packet_SaveModel, [](Player& player, GeneralId figure, ImageId head) {
        if (figure && !table("general").getDataById(figure)) return refuse();
        if (!table("resimg").getDataById(head) && !table("general").getDataById(head.value)) return refuse();
        player.main.nModeID = figure;
        player.main.nHeadID = head;
        return reply();
    });

    answers.on(Packet_GetCountryFight, [](Player& player) {
        auto [wei, shu, wu] = powersOf(player);
        return reply(wei, shu, wu);
    });

    answers.on(Packet_TreasonCountry, [](Player& player, int country) -> Reply {
        if (country < 1 || country > 3 || country == player.main.nCountry) return refuseByStatus(SameKingdom);
        if (player.clock.date().weekday != 1) return refuseByStatus(NotMonday);
        auto [wei, shu, wu] = powersOf(player);
        if (legion::CheckCountryPower(country, wei, shu, wu)) return refuseByStatus(KingdomTooStrong);
        if (ConsumeId cost = profile::treasonCost(country); cost && pay(player, price(cost)))
            return refuseByStatus(CannotPay);
        player.main.nCountry = country;
        return reply();
    });
});
