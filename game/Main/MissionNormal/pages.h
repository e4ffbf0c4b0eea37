// The five tabs of the mission screen. A page is built when its list has come, and from then on follows the
// server's reports by itself, whether it is shown or not.
#pragma once

#include <functional>
#include <memory>

#include "game/Base/life.h"
#include "game/Main/MissionNormal/rows.h"
#include "game/serverDB/cache.h"

namespace missions {

/// Whether a tab is open to the lord; if not, he is told from which level it is.
bool CheckAccess(MissionKind tab);
/// Asks for the list of a kind, and says when it is in its cache, or that it will not come.
void askFor(Life& life, MissionKind kind, bool quietly, std::function<void()> arrived,
            std::function<void()> refused = {});

class Page : protected View {
public:
    /// What a page has of its screen.
    struct Host {
        engine::Node& screen;
        Life& life;
        engine::Node& panel;
        std::function<void()> built, refused; ///< each time
    };
    virtual ~Page() = default;

    /// Draws what the cache holds.
    void build();
    /// Asks for the list first.
    void load(bool quietly = false);
    bool built() const { return wasBuilt; }
    bool filling() const { return rows.filling(); }
    /// A second has passed while it was shown.
    virtual void UpdateMissionTime() {}

protected:
    Page(Host host, MissionKind kind, engine::ListView& list, const engine::Node* title = nullptr);
    virtual void draw() = 0;
    /// The player has closed what a claim has brought.
    virtual void claimed() {}
    /// The server had nothing to give.
    virtual void claimFailed();

    /// Rows whose taps claim and lead on.
    MissionRows rowsOf(MissionKind kind, engine::ListView& list, const engine::Node* title);
    /// Claims and shows the reward. The row is left alone: the server reports its new state.
    void claim(MissionKind kind, std::int64_t key, RewardId reward, std::function<void()> granted);
    /// Builds the page again when its list comes without having been asked for here, as after a broken line.
    template <class Record>
    void follow(ServerCache<Record>& list) {
        life.keep(list.changed.listen([this](Change change) {
            if (!change.asked && built()) build();
        }));
    }
    /// Lets rows that are known by their `Index` follow the reports of single missions.
    void follow(MissionRows& followers, MissionKind kind);
    /// What the server starts does not block a screen that covers the missions.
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

/// The chest that stands on a place, in a state; `first` is the number of its movement "shut". One that
/// has been claimed stands open, unless it `opens` before the player's eyes.
void showChest(engine::Node& place, MissionState state, int first, bool opens = false);

} // namespace missions
