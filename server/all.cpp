// The one list of what the server answers.
#include "server/all.h"

void answerAll(Answers& answers) {
    for (auto feature : {
             answerAccount,
             answerArena,
             answerChat,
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
             answerMission,
             answerRank,
             answerShop,
             answerSignIn,
             answerVip,
         })
        feature(answers);
}
