// The features that the server answers for, one source each. A new one is declared here and listed in all.cpp.
#pragma once

#include "server/answers.h"

void answerLogin(Answers& answers);
void answerMail(Answers& answers);
void answerShop(Answers& answers);
void answerSignIn(Answers& answers);
void answerVip(Answers& answers);

void answerAll(Answers& answers);
