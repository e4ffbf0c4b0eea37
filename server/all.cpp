// The one list of what the server answers.
#include "server/all.h"

void answerAll(Answers& answers) {
    for (auto feature : {
             answerArena,
             answerDobk,
             answerDungeon,
             answerEquip,
             answerGeneral,
             answerGuide,
             answerItem,
             answerLogin,
             answerMail,
             answerMatrix,
             answerRank,
             answerShop,
             answerSignIn,
             answerVip,
         })
        feature(answers);
}
