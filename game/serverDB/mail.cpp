// The mailbox's caches.
#include "game/serverDB/mail.h"

#include <algorithm>

#include "game/serverDB/all.h"

bool Mails::JudgeUnReadMail() const {
    return std::any_of(begin(), end(), [](const MailRecord& mail) { return mail.Status == 1; });
}

ServerCache<Mails> server_mailDB;
ServerCache<MailDetailRecord> server_mailInfoDB;
ServerCache<MailId> server_mailDeleteDB;

CacheList mailCaches() { return {&server_mailDB, &server_mailInfoDB, &server_mailDeleteDB}; }
