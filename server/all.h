// The features that the server answers for, one source each. A new one is declared here and listed in all.cpp.
#pragma once

#include "server/answers.h"

void answerArena(Answers& answers);
void answerDobk(Answers& answers);
void answerDungeon(Answers& answers);
void answerEquip(Answers& answers);
void answerGeneral(Answers& answers);
void answerGuide(Answers& answers);
void answerItem(Answers& answers);
void answerLogin(Answers& answers);
void answerMail(Answers& answers);
void answerMatrix(Answers& answers);
void answerRank(Answers& answers);
void answerShop(Answers& answers);
void answerSignIn(Answers& answers);
void answerVip(Answers& answers);

void answerAll(Answers& answers);
