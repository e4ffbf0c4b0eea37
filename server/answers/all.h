// The features that the server answers for, one source each. A new one is declared here and listed in
// all.cpp.
#pragma once

#include "server/answers.h"

void answerAccount(Answers& answers);
void answerArena(Answers& answers);
void answerChat(Answers& answers);
void answerCorps(Answers& answers);
void answerCountry(Answers& answers);
void answerDobk(Answers& answers);
void answerDungeon(Answers& answers);
void answerEquip(Answers& answers);
void answerGeneral(Answers& answers);
void answerTutorial(Answers& answers);
void answerItem(Answers& answers);
void answerLogin(Answers& answers);
void answerLuckyDraw(Answers& answers);
void answerMail(Answers& answers);
void answerMatrix(Answers& answers);
void answerMercenary(Answers& answers);
void answerMission(Answers& answers);
void answerNotice(Answers& answers);
void answerPrison(Answers& answers);
void answerRank(Answers& answers);
void answerScience(Answers& answers);
void answerShop(Answers& answers);
void answerSiege(Answers& answers);
void answerSignIn(Answers& answers);
void answerSpirit(Answers& answers);
void answerTower(Answers& answers);
void answerVip(Answers& answers);
void answerWar(Answers& answers);
void answerWelfare(Answers& answers);

void answerAll(Answers& answers);
