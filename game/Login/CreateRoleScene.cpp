// On the lord creation screen, a man and a woman stand one behind the other. A tap on either makes them swap
// places.
#include "game/Login/CreateRoleScene.h"

#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/textfield.h"
#include "game/Common/figures.h"
#include "game/Common/home.h"
#include "game/Common/icons.h"
#include "game/Common/screen.h"
#include "game/Common/widgets.h"
#include "game/Login/CreateRole.h"
#include "game/Network/packet/login.h"
#include "game/Rules/names.h"
#include "game/Session/session.h"

using namespace engine;

namespace {

constexpr double ACTION_TIME = .5;
constexpr float SCALE_BIG_RATIO = 2.5f, SCALE_SMALL_RATIO = 1.8f;
constexpr Colour shade{140, 140, 140};
constexpr float unchosenScale = .85f; ///< scale of the portraits and kingdoms that are not chosen

class CreateRoleLayer : public Screen {
public:
    CreateRoleLayer() : Screen("Image/CreateRoleLayer.json") {
        addPerson(1, "large/he-warrior1", {236, 168}, SCALE_BIG_RATIO);
        addPerson(2, "large/she-warrior1", {470, 206}, SCALE_SMALL_RATIO);
        people[1]->tint = shade;
        GetAnimationByName(*this, "Image/imgres/effectfile/xuanren_fire.plist", 1, {236, 300});

        auto& ground = widget("Panel_CreateRole");
        ground.onTouch = [this](const Touch& touch) {
            if (touch.phase == TouchPhase::Ended) tapped(fromStage(touch.point));
        };
        onTap("btn_choose_name", [this] { askName(); });
        onTap("btn_enter", [this] { create(); });
        onTap("btn_back_role", [this] { back(); });
        for (int i = 0; i < 3; ++i) {
            onTap(fmt::format("btn_{}", i + 1), [this, i] { chooseHead(i); }, false);
            onTap(fmt::format("img_c{}", i + 1), [this, i] { chooseCamp(i + 1); }, false);
        }
        describe();
        askName();
    }

private:
    void addPerson(int sexOf, std::string_view figure, Vec place, float size) {
        auto& one = add<Figure>(figure);
        people[sexOf - 1] = &one;
        one.position = place;
        one.scale = {size, size};
        one.z = sexOf == sex;
        one.play("stand");
    }

    /// Whether a tap hits a figure. Only its body counts, not its weapon.
    static bool ClickPerson(Vec point, const Figure& figure) {
        Rect box = figure.boundingBox();
        float middle = box.middle().x;
        return Rect{middle - 60, box.y, (box.right() - middle) / 3 + 100, box.height}.contains(point);
    }

    bool swapping() const { return people[0]->hasActions() || people[1]->hasActions(); }

    void tapped(Vec point) {
        if (!swapping() && (ClickPerson(point, *people[0]) || ClickPerson(point, *people[1]))) swap();
    }

    void swap() {
        Figure &front = *people[sex - 1], &next = *people[2 - sex];
        sex = 3 - sex;
        front.z = 0;
        next.z = 1;
        front.run(together(moveTo(ACTION_TIME, next.position), scaleTo(ACTION_TIME, SCALE_SMALL_RATIO),
                           tintTo(ACTION_TIME, shade)));
        auto arrived = call([this, &next] {
            playThenLoop(next, "attack", "stand");
            describe();
            askName();
        });
        next.run(sequence(together(moveTo(ACTION_TIME, front.position), scaleTo(ACTION_TIME, SCALE_BIG_RATIO),
                                   tintTo(ACTION_TIME, Colour())),
                          arrived));
    }

    /// Shows the portraits and the description of the figure in front.
    void describe() {
        auto lines = GetPersonInfo(sex);
        const char* whose = sex == 1 ? "man" : "wm";
        for (int i = 0; i < 3; ++i) {
            if (i < int(lines.size())) widget<Label>(fmt::format("Label_{}", i + 1)).setText(lines[i]);
            // {} = man wm, {} = 1..3
            heads[i] = GetImgHeadID(fmt::format("Image/imgres/hero/head_icon/{}{}.png", whose, i + 1));
            MakeHeadIcon(widget<Sprite>(fmt::format("btn_{}", i + 1)), heads[i]);
        }
        chooseHead(0);
    }

    void chooseHead(int which) {
        head = heads[which];
        for (int i = 0; i < 3; ++i) {
            Node& frame = widget(fmt::format("img_{}", i + 1));
            frame.scale = i == which ? Vec{1, 1} : Vec{unchosenScale, unchosenScale};
            if (i == which) widget("img_selected").position = frame.position;
        }
    }

    /// Requests a random name. If no kingdom is chosen yet, the reply also recommends one.
    void askName() {
        Packet_RandName.ask(
            life, {sex},
            [this](std::string name, int code, int country) {
                if (!camp) recommend(country);
                if (name.empty()) return;
                nameField.setText(name);
                given = name;
                givenCode = code;
            },
            [this](int) {
                if (!camp) recommend(0);
            });
    }

    void recommend(int country) {
        auto& session = Session::current();
        bool known = country >= 1 && country <= 3;
        if (known) {
            session.store.set("country", country);
            session.store.save();
            auto& mark = widget("img_recommended");
            mark.visible = true;
            mark.position = widget(fmt::format("img_c{}", country)).position + Vec{-27, 27};
        }
        chooseCamp(known ? country : 0);
    }

    void chooseCamp(int chosen) {
        camp = chosen;
        for (int i = 1; i <= 3; ++i) {
            Node& place = widget(fmt::format("img_c{}", i));
            place.scale = i == chosen ? Vec{1, 1} : Vec{unchosenScale, unchosenScale};
            if (auto* flag = place.find<Figure>("flag"))
                flag->setLook(i == chosen ? Look::Normal : Look::Grey);
            if (i == chosen) widget("img_selected_c").position = place.position;
        }
        widget("img_selected_c").visible = chosen != 0;
    }

    void create() {
        if (swapping()) return; // until the swap ends, portrait and name are those of the other figure
        const std::string& name = nameField.text();
        if (!checkName(name)) return;
        if (!camp) return createTimeLayer("请选择阵营");
        Packet_CreateCharacter.ask(life, {sex, head, name, name == given ? givenCode : 0, camp}, [] {
            Session::current().login.HandelRoleLogin();
        });
    }

    void back() {
        if (std::exchange(leaving, true)) return; // ignores a second tap before the scene has closed
        auto& session = Session::current();
        session.network.leave();
        // If a reconnect has led here from a server that is gone, the scene below is not the login, but the
        // city or the lord creation screen of that server.
        bool reconnected = HomeScene::host() || Stage::current().scenes() > 2;
        reconnected ? session.scenes.showLogin(false) : Stage::current().pop();
    }

    Figure* people[2] = {}; ///< man and woman
    int sex = 1;            ///< the figure in front: 1 man, 2 woman
    ImageId heads[3], head;
    int camp = 0;
    TextField& nameField = widget<TextField>("field_name");
    std::string given; ///< the latest random name from the server
    int givenCode = 0;
    bool leaving = false;
};

} // namespace

std::unique_ptr<Scene> createRoleUI() {
    auto scene = std::make_unique<Scene>();
    if (auto ground = Layout::load("publish/Scene_xuanjuese.json"))
        fillScreen(scene->add(std::move(ground), 0, 1));
    scene->add(std::make_unique<CreateRoleLayer>(), 100, 100);
    return scene;
}
