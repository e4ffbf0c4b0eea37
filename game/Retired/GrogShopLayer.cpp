// A prototype of the tavern: two draws that become free after a while, a choice of one or ten cards, and the
// drawn cards, which are all the same. It uses neither the server nor tables.
#include "game/Base/times.h"
#include "game/Common/popup.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Retired/screens.h"

using namespace engine;

namespace retired {

namespace {

class GetCardLayer : public Screen {
public:
    explicit GetCardLayer(bool ten) : Screen("Image/GetCardLayer.json") {
        constexpr int aRow = 5;
        constexpr float small = .4f, apart = 170, upperRow = 120, lowerRow = -124;
        onTap("btn_back_getcard", [this] { remove(); });
        Node& first = widget("btn_card_getcard");
        first.scale = {};
        if (!ten) {
            first.run(reveal(1, first.position));
            return;
        }
        for (int place = 0; place < 2 * aRow; ++place) {
            Vec goal{apart * float(place % aRow - aRow / 2), place < aRow ? upperRow : lowerRow};
            Node& card = place ? widget("img_bg_getcard").add(first.clone(), 0, TAG_GRID_ADD + place) : first;
            if (place) card.position = goal;
            card.run(reveal(small, goal));
        }
    }

private:
    static Action reveal(float size, Vec place) {
        constexpr double seconds = .6;
        return together(scaleTo(seconds, size), rotateBy(seconds, 1080), moveTo(seconds, place));
    }
};

class ChooseCardLayer : public Popup {
public:
    ChooseCardLayer(Life& opener, std::function<void()> drawn)
        : Popup(opener, "ChooseCardLayer", "Image_bg", "btn_back_buycard") {
        for (bool ten : {false, true})
            onTap(ten ? "btn_ten_bc" : "btn_one_bc", [this, drawn, ten] {
                drawn();
                remove();
                PushUILayer<GetCardLayer>(layerGetCard_Tag, ten);
            });
    }
};

class GrogShopLayer : public Screen {
public:
    GrogShopLayer() : Screen("Image/GrogshopLayer.json") {
        createMainBtnLayer(*this);
        onTap("btn_back_gs", [this] { remove(); });
        for (Draw& draw : draws) {
            onTap(draw.button, [this, &draw] {
                showPopup<ChooseCardLayer>(life, layerChooseCard_Tag, [this, &draw] { updateData(draw); });
            });
            setText(draw.digits, GetTimeString(draw.left));
            count(draw);
        }
    }

private:
    struct Draw {
        std::string_view button, caption, digits;
        Count left, pause; ///< seconds until the next free draw, and seconds between free draws
        Timer timer = {};
    };

    void updateData(Draw& draw) {
        draw.left = draw.pause;
        count(draw);
    }

    void count(Draw& draw) {
        showFree(draw, false);
        draw.timer = Stage::current().scheduler.every(1, [this, &draw] {
            if (--draw.left >= 0) return setText(draw.digits, GetTimeString(draw.left));
            showFree(draw, true);
            draw.timer = {};
        });
    }

    void showFree(const Draw& draw, bool free) {
        setShown(draw.digits, !free);
        setText(draw.caption, free ? "免费抽取一次" : "后免费");
        widget(draw.caption).position.x = free ? 0 : 104;
        setEnabled(draw.button, free);
    }

    Draw draws[2] = {{"btn_lj_gs", "label_free_lj_gs", "label_time_lj_gs", 1, 10},
                     {"btn_sj_gs", "label_free_sj_gs", "label_time_sj_gs", 30, 20}};
};

} // namespace

void createGrogShopLayer() { PushUILayer<GrogShopLayer>(layerGrogshop_Tag); }

} // namespace retired
