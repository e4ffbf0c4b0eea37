// A queue shows its next notice when the current one has disappeared. This can happen early, for example when
// its scene is closed. Texts are shown in plain labels, where a player's name cannot act as markup.
#include "game/Main/NoticeBoard/notices.h"

#include "game/Base/words.h"
#include "game/Common/home.h"
#include "game/Main/MainScene.h"
#include "game/Main/NoticeBoard/NoticeSTiplayer.h"

using namespace engine;

namespace notices {

namespace {

constexpr double pumpSeconds = .1;
constexpr std::size_t mostWaiting = 50, longestText = 200;
constexpr int noticeTag = 200;
constexpr float stripWidth = 500, leadIn = 300, leastMoving = 10;

class NoticeScrollLayer : public Screen {
public:
    explicit NoticeScrollLayer(const std::string& text) : Screen("NoticeBanner") {
        auto& label = widget<Label>("Label_Notice");
        label.setText(text);
        float width = label.size.width;
        double seconds = halfScrollTime(width);
        if (width > leastMoving)
            label.run(forever(moveBy(seconds, {-(width / 2 + leadIn), 0})));
        else
            label.run(sequence(wait(seconds), fadeOut(1)));
        run(sequence(wait(2 * seconds + 2), removeSelf()));
    }
};

template <class Layer>
std::unique_ptr<Node> showing(const std::string& text) {
    return std::make_unique<Layer>(text);
}

/// The node to which a notice is added; nullptr if it does not exist now.
Node* GetSceneByTypeAndID(NoticeScene scene) {
    HomeScene* home = HomeScene::host();
    switch (scene) {
        case NoticeScene::Any: return Stage::current().scene();
        case NoticeScene::CountryWar: return home ? home->child(layerCountryWarTag) : nullptr;
        case NoticeScene::Corps: return GetCurParent() ? nullptr : home;
        case NoticeScene::Main:
            return MainScene::GetPScene() ? &MainScene::GetPScene()->GetControlUI() : nullptr;
    }
    return nullptr;
}

/// Whether a notice is hidden because the player has left the place where it is shown. For example, he went
/// from the city to the legion's town, or a screen covers the map. A battle does not count, because the
/// notice continues after it.
bool leftBehind(const Node& notice) {
    return !notice.onStage() && HomeScene::host() && HomeScene::host()->onStage();
}

} // namespace

double halfScrollTime(float width) { return width <= stripWidth ? 5 : (leadIn + width) * 3 / stripWidth + 2; }

Board::Board() : banners(showing<NoticeScrollLayer>), centres(showing<NoticeSTiplayer>) {
    life.keep(scrollingNotice.listen([this](const std::string& text, NoticeScene scene) {
        banners.GetNoticeDataStack(text, scene);
    }));
    life.keep(centreNotice.listen([this](const std::string& text, NoticeScene scene) {
        centres.GetNoticeDataStack(text, scene);
    }));
    life.keep(homeEntered.listen([this](HomeScene& home, bool first) {
        if (!first || home.kind != HomeScene::Kind::City) return;
        banners.createNotice();
        centres.createNotice();
    }));
}

void Board::Queue::createNotice() {
    created = true;
    waiting.clear();
}

void Board::Queue::GetNoticeDataStack(const std::string& text, NoticeScene scene) {
    if (!created) return;
    if (waiting.size() == mostWaiting) waiting.pop_front();
    waiting.emplace_back(onOneLine(text, longestText), scene);
    if (!pump.running()) pump = Stage::current().scheduler.every(pumpSeconds, [this] { ShowCommonNotice(); });
}

void Board::Queue::ShowCommonNotice() {
    if (shown && !waiting.empty() && leftBehind(*shown)) shown->remove();
    if (shown) return;
    if (waiting.empty()) {
        pump = {};
        return;
    }
    auto [text, scene] = std::move(waiting.front());
    waiting.pop_front();
    Node* target = GetSceneByTypeAndID(scene);
    if (!target) return;
    // A notice that is a child of the scene itself needs a high z-order, or screens would cover it.
    shown = target->add(display(text), target->parent() ? noticeTag : layerTip_Tag - 1, noticeTag);
    auto place = [this] {
        if (shown) shown->position = shown->parent()->fromStage({});
    };
    place();
    resized = Stage::current().resized.listen(place);
}

} // namespace notices
