// The four ceremonies: a job is activated, put in use or advanced, or a general is summoned. None can be
// closed before its animation has ended. If a figure is missing, its animation counts as ended, so that the
// popup can still be closed.
#include <utility>

#include "game/Base/services.h"
#include "game/Common/figures.h"
#include "game/Common/popup.h"
#include "game/Fight/effects.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralJobLogic.h"
#include "game/Main/Wujiang/popups.h"

using namespace engine;

namespace generals {

namespace {

constexpr float large = 1.8f, small = 1.35f, maxHeight = 320;
constexpr int belowFigure = 5, aboveFigure = 900, advanceShakes = 14;
constexpr double fillSeconds = 1, restSeconds = 1, raysTurn = 24;

constexpr std::string_view enablingTexts[] = {
    "启用成功！您的生命形态已发生本质上的变化，各种属性都将产生巨大的改变，不要担心，莫要害怕，"
    "这不会危害您的生命安全！！！",
    "启用成功！主公您果然是个闪闪发亮的百变战神啊！要注意切换不同的主将职业所对应的缘分属性也是不一样的哦！"
    "！",
    "启用成功！因为切换了不同职业，您的属性会根据您职业的特点而各有发展呢！根据自己的喜好选择不同职业吧！"};

class HeroArmatureLayer : public Popup {
public:
    HeroArmatureLayer(Life& opener, GeneralId who, Ceremony ceremony);

private:
    void activate(GeneralId job);
    void enable(GeneralId job);
    void summon(GeneralId general);
    void advance(GeneralId job);

    Figure& showFigure(GeneralId who, float scale);
    /// Plays the general's manual skill. After that, a tap anywhere closes the popup.
    void playSkill(Figure& figure, GeneralId who);
    /// Shows the picture `words`, which announces the success, and the button that closes the popup.
    void showSuccess(std::string_view words);

    Node& feet = widget("place_form");
};

HeroArmatureLayer::HeroArmatureLayer(Life& opener, GeneralId who, Ceremony ceremony)
    : Popup(opener, "HeroArmatureLayer") {
    onTap("Button_OK", [this] { remove(); });
    widget("Image_Rays").run(forever(rotateBy(raysTurn, 360)));
    switch (ceremony) {
        case Ceremony::Activation: activate(who); break;
        case Ceremony::Enabling: enable(who); break;
        case Ceremony::Summon: summon(who); break;
        case Ceremony::Advance: advance(who); break;
    }
}

void HeroArmatureLayer::activate(GeneralId job) {
    Figure& lord = showFigure(job, small);
    lord.visible = false;
    auto birth = [this, &lord, job] {
        if (!std::exchange(lord.visible, true)) playSkill(lord, job);
    };
    Figure& light = GetAnimationByName(feet, "zhujue_jihuo_texiao", "Animation1", {}, birth, aboveFigure);
    light.onEvent = [birth](const std::string& event, const std::string&) {
        if (event == "birth") birth();
    };
}

void HeroArmatureLayer::enable(GeneralId job) {
    setShown("Image_Pro_Bg", true);
    widget<LoadingBar>("Image_Pro_Bg").fillTo(100, fillSeconds);
    Figure& lord = showFigure(job, large);
    perform(lord, job, fight::Ani_attack, [this, &lord, job] {
        setShown("Image_Pro_Bg", false);
        perform(lord, job, fight::Ani_cheers);
        setText("Label_Words", enablingTexts[clientDice().roll(0, std::ssize(enablingTexts) - 1)]);
        showSuccess("Image/imgres/wujiang/success.png");
    });
}

void HeroArmatureLayer::summon(GeneralId general) {
    perform(showFigure(general, large), general, fight::Ani_attack,
            [this] { showSuccess("Image/imgres/wujiang/call.png"); });
}

void HeroArmatureLayer::advance(GeneralId job) {
    for (auto [movement, tag] :
         {std::pair("shengji_zs_jinjie_1", aboveFigure), {"shengji_zs_jinjie_2", belowFigure}})
        GetAnimationByName(feet, "nanzhu_zs_jinjie", movement, {}, {}, tag).scale = {small, small};
    Figure& before = showFigure(job, small);
    before.onEvent = [this](const std::string& event, const std::string&) {
        if (event == "VibrationSceen02" && parent()) fight::VibrationSceen(*parent(), advanceShakes);
    };
    before.onMovement = [this, reached = GetNextGeneralID(job)](MovementEvent what, const std::string&) {
        if (what != MovementEvent::Complete) return;
        Figure& after = showFigure(reached, small);
        after.run(sequence(wait(restSeconds), call([this, &after, reached] { playSkill(after, reached); })));
    };
    before.play(advanceMovement(job));
}

Figure& HeroArmatureLayer::showFigure(GeneralId who, float scale) {
    return PlayGeneralAnimationByGeneralId(who, feet, fight::Ani_stand, scale, maxHeight);
}

void HeroArmatureLayer::playSkill(Figure& figure, GeneralId who) {
    perform(figure, who, fight::Ani_manual_skill, [this] {
        setShown("Label_Close", true);
        onTap("Panel_Armature", [this] { remove(); }, false);
    });
}

void HeroArmatureLayer::showSuccess(std::string_view words) {
    setPicture("Image_State", words);
    setShown("Image_State", true);
    setShown("Button_OK", true);
}

} // namespace

void CreateHeroArmaLayer(Life& opener, GeneralId who, Ceremony ceremony) {
    showPopup<HeroArmatureLayer>(opener, layerDialog_Tag, who, ceremony);
}

} // namespace generals
