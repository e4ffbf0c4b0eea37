// The mailbox: its order, reading and claiming, and the mark for unread mails.
#include "game/Network/packet/mail.h"

#include "game/Main/Mail/MailLogic.h"
#include "game/Main/Mail/doors.h"
#include "server/world/mail.h"
#include "tests/game.h"
#include "tests/holdings.h"

namespace mail {

TEST(MailRules, UnreadMailsComeFirstThenThoseWithRewardsThenNewerOnes) {
    auto one = [](int id, int status, int reward, Count time) {
        return MailRecord{MailId(id), 1, status, {}, reward, time, "", ""};
    };
    std::string order;
    for (auto& mail : mail::SortMailList({one(1, 2, 0, 9), one(2, 1, 0, 1), one(3, 1, 0, 5), one(4, 1, 1, 0),
                                          one(5, 7, 0, 3), one(6, 2, 1, 0)}))
        order += std::to_string(mail.ID.value);
    EXPECT_EQ(order, "43261");
}

TEST(MailRules, OnlySafeMarkupIsKept) {
    EXPECT_EQ(mail::safeMarkup("a|n|1||color|1,2,3||size|72||img|x|\xff"), "a|n|1||color|1,2,3|||img||x||");
}

TEST_F(Game, ReadingAndClaimingMailsClearsTheUnreadMark) {
    enter();
    mail::ShowMail();
    pass(.4);
    auto title = [&](int row) { return text("ListView_Mail/" + std::to_string(row) + "/MailItem_Title"); };
    auto finish = [&] { tap("ListView_Mail/0/mail_Item"), tap("MailContent_Btn"); };

    allowFault("was refused with code");
    refuse(Packet_GetMailInfo, 0);
    tap("ListView_Mail/0/mail_Item");
    EXPECT_FALSE(find("MailContent_Btn"));
    EXPECT_EQ(title(0), "见面之礼");
    Holdings holdings;
    holdings.changes();
    finish();
    EXPECT_TRUE(says("领取成功,恭喜您"));
    EXPECT_EQ(holdings.changes(), "元宝+100 关兴将魂+10 烤鸡腿+1 经验丹+5 银币+10000");
    for (int reward = 0; reward < 4; ++reward) finish();
    EXPECT_EQ(shown<engine::ListView>("ListView_Mail")->count(), 7);

    // If an open mail is closed by a tap beside it, it keeps its row in the list. If it is closed with its
    // button, it moves down.
    tap("ListView_Mail/0/mail_Item");
    tap(engine::Vec{20, 300});
    EXPECT_EQ(title(0), "初入乱世");
    EXPECT_EQ(shown<engine::Sprite>("ListView_Mail/0/mail_Item")->look(), engine::Look::Grey);
    finish();
    EXPECT_EQ(title(0), "边关军情");
    finish();
    EXPECT_TRUE(server_mailDB->JudgeUnReadMail());
    finish();
    EXPECT_FALSE(server_mailDB->JudgeUnReadMail());

    auto asked = sent(Packet_GetMailList).size();
    sendMail(server.lord("liubei1"), GeneralId(6002), "急报", "敌军来犯");
    pass(.2);
    EXPECT_EQ(title(0), "急报");
    EXPECT_EQ(sent(Packet_GetMailList).size(), asked + 1) << "the list is requested only once";

    finish();
    tap("mailChild_Back");
    EXPECT_FALSE(find("14011/point"));
    sendMail(server.lord("liubei1"), GeneralId(6002), "急报", "敌军来犯");
    pass(.2);
    EXPECT_TRUE(find("14011/point")) << "the post in the city is marked at once";
}

} // namespace mail
