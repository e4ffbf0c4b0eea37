// The one list of what the server answers.
#include "server/all.h"

void answerAll(Answers& answers) {
    for (auto feature : {
             answerAccount,
             answerArena,
             answerChat,
             answerCorps,
             answerDobk,
             answerDungeon,
             answerEquip,
             answerGeneral,
             answerGuide,
             answerItem,
             answerLogin,
             answerLuckyDraw,
             answerMail,
             answerMatrix,
             answerMercenary,
             answerMission,
             answerPrison,
             answerRank,
             answerScience,
             answerShop,
             answerSignIn,
             answerSpirit,
             answerVip,
             answerWelfare,
         })
        feature(answers);
}
