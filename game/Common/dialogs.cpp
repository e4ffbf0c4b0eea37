// The dialog that asks how many to buy, use or sell.
#include "game/Common/dialogs.h"

#include "engine/label.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"

using namespace engine;

namespace {

class PiLiangLayer : public Popup {
public:
    PiLiangLayer(Life& opener, Batch given, std::function<void(Count)> chosen)
        : Popup(opener, "PiLiangLayer", "Image_1", "Button_close"),
          batch(std::move(given)),
          many(widget<Label>("Label_number"), 1, batch.most, [this](Count count) { showPrice(count); }) {
        ThingInfo about = infoOf(batch.item);
        MakeHeadIcon(widget<Sprite>("Image_Icon"), batch.item);
        setText("Label_Item_name", about.name);
        setText("Label_num_01", std::to_string(batch.owned), 76);
        if (batch.kind == Batch::Buy) setText("Label_desc", about.description);
        for (auto [button, by] : {std::pair{"Button_add", 1},
                                  {"Button_sub", -1},
                                  {"Button_add_ten", 10},
                                  {"Button_sub_ten", -10}})
            many.step(widget(button), by);
        auto& ok = onTap("Button_OK", [this, chosen = std::move(chosen)] {
            callBack(chosen, many.count());
            remove();
        });
        static constexpr const char* captions[]{"购买", "确定", "出售"};
        setCaption(ok, captions[batch.kind]);
    }

private:
    void showPrice(Count count) {
        widget("Image_12").visible = bool(batch.price);
        if (!batch.price) return;
        auto [total, coin] = batch.price(count);
        setNumber("Label_num_02", total);
        setPicture("Image_Coin", smallIcon(coin));
    }

    Batch batch;
    Stepper many;
};

} // namespace

void createPiLiangLayer(Life& opener, Batch batch, std::function<void(Count)> chosen) {
    showPopup<PiLiangLayer>(opener, layerDialog_Tag, std::move(batch), std::move(chosen));
}
