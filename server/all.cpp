// The one list of what the server answers.
#include "server/all.h"

void answerAll(Answers& answers) {
    for (auto feature : {answerLogin, answerMail, answerShop, answerSignIn, answerVip}) feature(answers);
}
