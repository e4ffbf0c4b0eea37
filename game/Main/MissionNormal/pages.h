// The pages of the mission screen's five tabs. A page is built when its list has arrived. From then on it
// updates itself, whether it is shown or not.
#pragma once

#include <functional>
#include <memory>

#include "game/Base/life.h"
#include "game/Main/MissionNormal/rows.h"
#include "game/serverDB/cache.h"

namespace missions {

/// Whether a tab is unlocked; if not, tells the player which level unlocks it.
bool checkTabUnlocked(MissionKind tab);
/// Requests the list of a kind. Calls `arrived` when the list is in the cache, or `refused` if that fails.
void askFor(Life& life, MissionKind kind, bool quietly, std::function<void()> arrived,
            std::function<void()> refused = {});

class Page : protected View {
public:
    /// What a page needs from its screen.
    struct Host {
        engine::Node& screen;
        Life& life;
        engine::Node& panel;
        /// Called when the page has been built, or when the request for its list has failed.
        std::function<void()> built, refused;
    };
    virtual ~Page() = default;

    /// Draws the page from the cache.
    void build();
    /// Requests the list, then builds the page.
    void load(bool quietly = false);
    bool built() const { return wasBuilt; }
    bool filling() const { return rows.filling(); }
    /// Called every second while the page's tab is open.
    virtual void UpdateMissionTime() {}

protected:
    Page(Host host, MissionKind kind, engine::ListView& list, const engine::Node* title = nullptr);
    virtual void draw() = 0;
    /// Called when the player has closed the popup of claimed rewards.
    virtual void claimed() {}
    /// Called instead of claimed() if the server's reply says that the reward was not granted.
    virtual void claimFailed();

    /// Returns the rows of `list`, still empty, with the callbacks for claiming a reward and for the "go to"
    /// buttons.
    MissionRows rowsOf(MissionKind kind, engine::ListView& list, const engine::Node* title);
    /// Claims a reward and shows it. The row stays as it is until the server pushes its new state.
    void claim(MissionKind kind, std::int64_t key, RewardId reward, std::function<void()> granted);
    /// Rebuilds the page when its list arrives without having been requested here, such as after a reconnect.
    template <class Record>
    void follow(ServerCache<Record>& list) {
        life.keep(list.changed.listen([this](Change change) {
            if (!change.asked && built()) build();
        }));
    }
    /// Updates single rows, found by their `Index`, when the server pushes a change.
    void follow(MissionRows& followers, MissionKind kind);
    /// Whether another screen covers the missions. If so, requests caused by pushes show no waiting overlay.
    bool covered() const { return !host.screen.onStage(); }

    const Host host;
    Life& life;
    const MissionKind kind;
    MissionRows rows;

private:
    bool wasBuilt = false;
};

std::unique_ptr<Page> dailyPage(Page::Host host);
std::unique_ptr<Page> mainLinePage(Page::Host host);
std::unique_ptr<Page> countryWarPage(Page::Host host);
std::unique_ptr<Page> corpsPage(Page::Host host);
std::unique_ptr<Page> specialPage(Page::Host host);

/// Shows a chest in this state. The figure has three consecutive movements for each chest: shut, ready to
/// open, opened. `first` is the number of the movement "shut". If `opens` is set, a claimed chest opens with
/// an animation; if not, it is already open.
void showChest(engine::Node& place, MissionState state, int first, bool opens = false);

} // namespace missions
