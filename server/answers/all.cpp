// The one list of what the server answers.
#include "server/answers/all.h"

void answerAll(Answers& answers) {
    for (auto feature : {
             answerAccount,   answerArena, answerChat,    answerCorps,     answerCountry, answerDobk,
             answerDungeon,   answerEquip, answerGeneral, answerTutorial,  answerItem,    answerLogin,
             answerLuckyDraw, answerMail,  answerMatrix,  answerMercenary, answerMission, answerNotice,
             answerPrison,    answerRank,  answerScience, answerShop,      answerSiege,   answerSignIn,
             answerSpirit,    answerTower, answerVip,     answerWar,       answerWelfare,
         })
        feature(answers);
}
