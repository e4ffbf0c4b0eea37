// Text, sender and rewards are rows of one list, so that a long mail scrolls as a whole.
#include "game/Main/Mail/MailContentLayer.h"

#include <fmt/format.h>

#include "engine/scroll.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/markup.h"
#include "game/Common/popup.h"
#include "game/Main/Mail/MailLogic.h"
#include "game/Network/packet/mail.h"

using namespace engine;

namespace mail {

namespace {

constexpr float titleRoom = 300, senderRoom = 400, thumbRoom = 16;
constexpr std::size_t rewardsInRow = 4;

class MailContentLayer : public Popup {
public:
    MailContentLayer(Life& opener, const MailDetailRecord& mail, std::function<void(bool)> given)
        : Popup(opener, "MailContentLayer", "MailContent_Bg"), closed(std::move(given)) {
        bool rewards = mail.hasReward == 1;
        onTap("btn_close", [this] { close(false); });
        onTap("MailContent_MaskBg", [this] { close(false); }, false);
        onTap("MailContent_Btn", [this, rewards, id = mail.ID] { rewards ? claim(id) : close(true); });
        setText("MailContent_Btn", rewards ? "领取" : "关闭");
        setText("MailContent_Title", shortened(mail.Title), titleRoom);

        list.append(CreateRichTextLabel(safeMarkup(mail.Content), list.size.width - thumbRoom,
                                        {.size = 21, .colour = kit::dark, .line = 1.4f}));
        if (auto line = Layout::load("MailSender"))
            View(list.append(std::move(line)))
                .setText("MailContent_Sender", shortened(mail.SenderName), senderRoom);
        if (rewards) showReward(mail);
    }

private:
    void close(bool changed) {
        auto callback = std::exchange(closed, {});
        remove();
        callBack(callback, changed);
    }

    /// Closes the dialog at once, but calls `closed` only when the reward has arrived.
    void claim(MailId id) {
        Packet_GetMailReward.ask(opener, {id}, [closed = closed] { callBack(closed, true); });
        remove();
    }

    void showReward(const MailDetailRecord& mail) {
        std::vector<Icon> icons;
        for (auto [coin, count] : mail.RewardCoin)
            if (coin) icons.emplace_back(coin).count = std::to_string(count);
        for (auto [item, count] : mail.RewardItem) icons.emplace_back(item).count = fmt::format("X{}", count);
        if (auto title = Layout::load("MailRewardLayer")) list.append(std::move(title));
        for (std::size_t first = 0; first < icons.size(); first += rewardsInRow) {
            auto made = Layout::load("MailRewardItemLayout");
            if (!made) return;
            View row(list.append(std::move(made)));
            for (std::size_t i = 0; i < rewardsInRow && first + i < icons.size(); ++i)
                row.setIcon(fmt::format("Reward_{}", i + 1), icons[first + i]);
        }
    }

    ListView& list = widget<ListView>("MailContent_TextList");
    std::function<void(bool)> closed;
};

} // namespace

void createMailContentLayer(Life& opener, const MailDetailRecord& mail, std::function<void(bool)> closed) {
    showPopup<MailContentLayer>(opener, layerDialog_Tag, mail, std::move(closed));
}

} // namespace mail
