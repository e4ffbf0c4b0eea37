// Updates are installed first, if there are any. The loading screen then stays for about 8 s, even if
// everything is loaded earlier. The tables and the pictures are loaded in different frames, so that the
// screen keeps moving.
#include "game/Login/DownLoadLayer.h"

#include <fmt/format.h>

#include "engine/files.h"
#include "engine/label.h"
#include "engine/log.h"
#include "game/Login/LoadingNewLayer.h"
#include "game/Session/session.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace {

/// Loads what the first screens need, then opens the login.
class LoadLayer : public LoadingNewLayer {
public:
    LoadLayer() : LoadingNewLayer(TYPELOADING_START) {
        run(forever(sequence(wait(.1), call([this] { next(); }))));
    }

private:
    static constexpr int steps = 81;

    void next() {
        ++step;
        if (step == 1) loadTables();
        if (step == 2)
            Stage::current().pictures.load({"town/city-far", "town/city-middle", "town/city-near"});
        if (step > steps) Session::current().scenes.showLogin(false); // the login scene replaces this one
    }

    int step = 0;
};

/// Installs updates one after the other. The player has to confirm each update and cannot skip any.
class UpdateLayer : public LoadingNewLayer {
public:
    UpdateLayer(const std::string& list, const std::string& address)
        : LoadingNewLayer(GetBgType() == TYPELOADING_BAR ? TYPELOADING_BAR : TYPELOADING_NO_BAR),
          versions(updates().newer(list)) {
        updates().ShowDownLoadLayer = life.guard([this](Count done, Count total, Updates::Report report) {
            onReport(done, total, report);
        });
        updates().CheckUpdate(address);
        onTap("btn_ok", [this] {
            widget("img_Tips").visible = false;
            updates().StartUpdate();
        });
    }

private:
    static Updates& updates() { return Session::current().updates; }

    void onReport(Count done, Count total, Updates::Report report) {
        switch (report) {
            case Updates::Report::Ready: return ask();
            case Updates::Report::Progress: return UpdateProgress(done, total);
            case Updates::Report::Installed: Stage::current().content.use(contentFolders()); return next();
            case Updates::Report::GaveUp:
                return showStatusThen(
                    "更新失败，请检查网络和存储空间后再试", [] { Session::current().scenes.quit(); });
            case Updates::Report::Refused:
                return showStatusThen("更新包未通过校验，没有安装", [] { openLoading("", false); });
        }
    }

    void ask() {
        const Version& version = versions.front();
        setText("Label_11", fmt::format("{:.1f}（{:.2f}M）请速速更新！", version.number,
                                        double(version.kilobytes) / 1024));
        widget("img_Tips").visible = true;
    }

    void UpdateProgress(Count done, Count total) {
        if (total <= 0) return;
        showStatus(fmt::format(
            "正在更新{}版本:{:.14g}%", versions.front().name, 100. * double(done) / double(total)));
        widget("Image_Bar_Bg").visible = false;
        rideOnTheSpot();
    }

    void next() {
        versions.erase(versions.begin());
        if (auto address = updates().addressOf(versions); !address.empty()) {
            widget("img_update").visible = false;
            return updates().CheckUpdate(address);
        }
        showStatusThen("恭喜您更新到最新版本，正在努力进入游戏，请稍等", [] { openLoading("", false); });
    }

    void showStatus(const std::string& words) {
        widget("img_update").visible = true;
        setText("label_update", words);
    }
    /// Shows a message, and gives the player time to read it before `then` is called.
    void showStatusThen(const std::string& words, std::function<void()> then) {
        showStatus(words);
        run(sequence(wait(1.5), call(std::move(then))));
    }

    std::vector<Version> versions;
};

} // namespace

void openLoading(const std::string& versions, bool update) {
    const Updates& updates = Session::current().updates;
    std::string address = update ? updates.addressOf(updates.newer(versions)) : "";
    if (update && address.empty()) log("获取不到地址,没有更新包");
    if (!address.empty() && showScreen<UpdateLayer>(layerAuotoUpdate_Tag, versions, address)) return;
    if (!showScreen<LoadLayer>(layerAuotoUpdate_Tag)) Session::current().scenes.showLogin(false);
}
