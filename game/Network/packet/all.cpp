// The features whose messages there are.
#include "game/Network/packet/all.h"

std::vector<MessageList> allMessages() {
    return {
        accountMessages(), arenaMessages(),     chatMessages(),   corpsMessages(),   dobkMessages(),
        dormantMessages(), dungeonMessages(),   equipMessages(),  generalMessages(), itemMessages(),
        loginMessages(),   luckydrawMessages(), mailMessages(),   matrixMessages(),  mercenaryMessages(),
        missionMessages(), noticeMessages(),    prisonMessages(), rankMessages(),    scienceMessages(),
        shopMessages(),    siegeMessages(),     signinMessages(), spiritMessages(),  vipMessages(),
        warMessages(),     welfareMessages(),
    };
}
