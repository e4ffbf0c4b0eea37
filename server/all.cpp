// The one list of what the server answers.
#include "server/all.h"

void answerAll(Answers& answers) {
    for (auto feature : {
             answerArena,
             answerCorps,
             answerDobk,
             answerDungeon,
             answerEquip,
             answerGeneral,
             answerGuide,
             answerItem,
             answerLogin,
             answerMail,
             answerMatrix,
             answerMercenary,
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
