// The mailbox's caches.
#include "game/serverDB/mail.h"

#include <algorithm>

bool Mails::JudgeUnReadMail() const {
    return std::any_of(begin(), end(), [](const MailRecord& mail) { return mail.Status == 1; });
}

ServerCache<Mails> server_mailDB;
ServerCache<MailDetailRecord> server_mailInfoDB;
ServerCache<MailId> server_mailDeleteDB;
