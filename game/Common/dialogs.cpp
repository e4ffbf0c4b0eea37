// How many, a mail, a player's card.
#include "game/Common/dialogs.h"

#include <fmt/format.h>

#include "engine/label.h"
#include "engine/scroll.h"
#include "game/Common/icons.h"
#include "game/Common/markup.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Network/packet/mail.h"
#include "game/serverDB/chat.h"

using namespace engine;

namespace {

constexpr Colour ink{49, 31, 21}, paleInk{111, 74, 32};

class PiLiangLayer : public Popup {
public:
    PiLiangLayer(Life& opener, Batch given, std::function<void(Count)> chosen)
        : Popup(opener, "PiLiangLayer", "Image_1", "Button_close"),
          batch(std::move(given)),
          many(widget<Label>("Label_number"), 1, batch.most, [this](Count count) { showPrice(count); }) {
        static constexpr const char* words[]{"购买", "使用", "出售"};
        Thing about = thing(batch.item);
        widget<Label>("Label_title").setText(words[batch.kind]);
        MakeHeadIcon(widget<Sprite>("Image_Icon"), batch.item);
        widget<Label>("Label_Item_name").setText(about.name);
        auto& owned = widget<Label>("Label_num_01");
        owned.setText(std::to_string(batch.owned));
        fit(owned, 76);
        widget<Label>("Label_desc").setText(about.description);
        for (auto [button, by] : {std::pair{"Button_add", 1},
                                  {"Button_sub", -1},
                                  {"Button_add_ten", 10},
                                  {"Button_sub_ten", -10}})
            many.step(widget(button), by);
        auto& ok = onTap("Button_OK", [this, chosen = std::move(chosen)] {
            callBack(chosen, many.count());
            remove();
        });
        setCaption(ok, batch.kind == Batch::Use ? "确定" : words[batch.kind]);
    }

private:
    void showPrice(Count count) {
        widget("Image_12").visible = bool(batch.price);
        if (!batch.price) return;
        auto [total, coin] = batch.price(count);
        widget<Label>("Label_num_02").setText(std::to_string(total));
        widget<Sprite>("Image_Coin").setPicture(glyph(coin));
    }

    Batch batch;
    Stepper many;
};

class MailContentLayer : public Popup {
public:
    MailContentLayer(Life& opener, const MailDetailRecord& mail, std::function<void(bool)> given)
        : Popup(opener, "MailContentLayer", "MailContent_Bg", "btn_close"), closed(std::move(given)) {
        onTap("btn_close", [this] { close(false); });
        onTap(
            "MailContent_MaskBg", [this] { close(false); }, false);
        auto& title = widget<Label>("MailContent_Title");
        title.setText(mail.Title);
        fit(title, 300);
        auto claim = [this, id = mail.ID] {
            // The dialog goes at once; who has opened it hears of it when the reward is there.
            Packet_GetMailReward.ask(this->opener, {id}, [closed = closed] { callBack(closed, true); });
            remove();
        };
        auto& button = mail.hasReward == 1 ? onTap("MailContent_Btn", claim)
                                           : onTap("MailContent_Btn", [this] { close(true); });
        setCaption(button, mail.hasReward == 1 ? "领取" : "关闭");

        auto& list = widget<ListView>("MailContent_TextList");
        list.append(CreateRichTextLabel(mail.Content, list.size.width - 16,
                                        {.size = 21, .colour = ink, .line = 1.4f}));
        auto name = std::make_unique<Label>(mail.SenderName, TextStyle{.size = 20, .colour = paleInk});
        auto line = std::make_unique<Node>();
        line->size = {list.size.width, name->size.height + 16};
        name->anchor = {1, .5f};
        name->position = {line->size.width - 20, line->size.height / 2};
        line->add(std::move(name));
        list.append(std::move(line));
        if (mail.hasReward == 1) showReward(list, mail);
    }

private:
    void close(bool changed) {
        auto callback = std::exchange(closed, {});
        remove();
        callBack(callback, changed);
    }

    void showReward(ListView& list, const MailDetailRecord& mail) {
        std::vector<Icon> icons;
        for (auto [coin, count] : mail.RewardCoin)
            if (coin) icons.emplace_back(coin).count = std::to_string(count);
        for (auto [item, count] : mail.RewardItem) icons.emplace_back(item).count = fmt::format("x{}", count);
        if (auto title = Layout::load("MailRewardLayer")) list.append(std::move(title));
        constexpr std::size_t perRow = 4;
        for (std::size_t first = 0; first < icons.size(); first += perRow) {
            auto row = Layout::load("MailRewardItemLayout");
            if (!row) return;
            for (std::size_t i = 0; i < perRow; ++i) {
                auto* place = row->find<Sprite>(fmt::format("Reward_{}", i + 1));
                if (place && first + i < icons.size())
                    MakeHeadIcon(*place, icons[first + i]);
                else if (place)
                    place->visible = false;
            }
            list.append(std::move(row));
        }
    }

    std::function<void(bool)> closed;
};

class GamerInfoLayer : public Popup {
public:
    GamerInfoLayer(Life& opener, const GamerInfo& player, std::function<void()> talk)
        : Popup(opener, "ChatGamerInfoLayer", "Image_GamerInfoBg", "Button_Close") {
        onTap(
            "Panel_Return", [this] { remove(); }, false);
        MakeHeadIcon(widget<Sprite>("Image_HeadBg"), player.face);
        widget<Label>("LabelNum").setText(fmt::format("Lv.{}", player.level));
        widget<Label>("Label_Name").setText(player.name);
        widget<Label>("Label_Vip").setText(std::to_string(player.vipLevel));
        widget<Label>("Label_Power").setText(std::to_string(player.power));
        widget<Label>("Label_Corps").setText(player.bang_pai);
        widget("Image_Corps").visible = !player.bang_pai.empty();
        onTap("Image_PrivateChat", [this, talk = std::move(talk)] {
            callBack(talk);
            remove();
        });
    }
};

} // namespace

void createPiLiangLayer(Life& opener, Batch batch, std::function<void(Count)> chosen) {
    showPopup<PiLiangLayer>(opener, layerDialog_Tag, std::move(batch), std::move(chosen));
}

void createMailContentLayer(Life& opener, const MailDetailRecord& mail, std::function<void(bool)> closed) {
    showPopup<MailContentLayer>(opener, layerDialog_Tag, mail, std::move(closed));
}

void createGamerInfoLayer(Life& opener, const GamerInfo& player, std::function<void()> talk) {
    showPopup<GamerInfoLayer>(opener, layerDialog_Tag, player, std::move(talk));
}
