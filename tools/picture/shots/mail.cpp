// The mailbox, and a mail with its rewards.
#include "game/Main/Mail/doors.h"
#include "tools/picture/shots.h"

namespace mail {

static const Shots shots{
    {"mail",
     [](PlayedGame& game) {
         game.enter(), mail::ShowMail(), game.pass(.4), game.scrollTo("ListView_Mail/7");
     }},
    {"mail-reward", [](PlayedGame& game) { playTo("mail", game), game.tap("ListView_Mail/0/mail_Item"); }},
};

} // namespace mail
