// Everything between the login scene and the city: choosing a server, checking the account, logging in, and
// fetching the lord's data. Callbacks report the result; the next scene opens by itself.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/scheduler.h"
#include "game/Base/life.h"
#include "game/Network/message.h"

class Session;

class LoginLogic {
public:
    using Callback = std::function<void()>;

    explicit LoginLogic(Session& session) : session(session) {}

    // The servers to choose from.
    /// Requests the list of servers. If the request is refused, the list stays empty until the player tries
    /// again.
    void getServerList(Callback done, Callback failed = {});
    /// The name of the chosen server, or of the first in the list if none was chosen. "" if the list is
    /// empty.
    std::string getServerName() const;
    void saveServerName(const std::string& name);
    /// "" if the chosen server can be entered, otherwise the message for the player.
    std::string checkServer() const;

    // What is stored about the player.
    void SaveUserInfo(const std::string& name, const std::string& password);
    std::string GetUserName() const;
    std::string GetPassWord() const;
    /// The battle's auto-fight switch.
    void SaveFightSet(bool on);
    bool GetFightSet() const;

    /// Whether account and password are well-formed; if not, tells the player why. `again` is the repeated
    /// password when registering.
    bool CheckRegisterLogin(const std::string& account, const std::string& password,
                            const std::string* again = nullptr);

    /// Logs in with the stored account and opens the city, or the lord creation screen. Calls `entering`
    /// before the city opens, `refused` if the player may try again.
    void handleToMainLayer(Callback entering = {}, Callback refused = {});
    /// Like handleToMainLayer(), but through the app store's SDK.
    void SdkLogin();
    /// Opens the city for a lord who was just created.
    void HandelRoleLogin();

    // Called by Network.
    /// Whether there is a login to restore when the connection breaks.
    bool loggedIn() const { return stage != Stage::Outside; }
    /// Whether the lord's data has been loaded and the city opened.
    bool inCity() const { return stage == Stage::Playing && !complete; }
    enum class ReconnectResult { SameServer, OtherServer, Failed };
    /// Logs in again after the connection broke, on the same server if it still exists, and then calls
    /// `done`. It is not called if the connection breaks again, or if the account is in use elsewhere. If the
    /// game cannot continue in the current scene, the city or the lord creation screen then opens, as after
    /// any login.
    void reconnect(std::function<void(ReconnectResult)> done);
    /// Ends the session on this client, or cancels a login in progress.
    void leave();

private:
    enum class Stage { Outside, Creating, Playing };
    using Entered = std::function<void(bool hasLord)>;
    using Failed = std::function<void(int code)>;

    /// Calls `login`. After a failed login, or if no server was available, first checks whether an update has
    /// been published.
    void whenUpToDate(Callback login);
    void dealLogin(Entered entered, Failed failed);
    void DealSDKLogin();
    void chooseServer(const std::string& name);
    void join();
    void enterMap();
    void fail(int code);
    void giveUp(int code);
    /// Continues after a login: opens the lord creation screen, or loads the lord's data and opens the city.
    void proceed(bool hasLord, Callback entering = {});
    void GetLoginData(Callback done);
    template <class Message, class ArgumentTuple>
    void fetch(Message& message, ArgumentTuple arguments, int attempt = 1);
    void ShowLoading();
    int getServerID(const std::string& name) const;

    Session& session;
    Stage stage = Stage::Outside;
    /// Whether a login has failed, or no server was available, since the last leave(). Wrong account names
    /// and passwords do not count.
    bool hasFailed = false;
    /// Set when a login leads to another lord or server: the caches were cleared, but the open screens still
    /// show the old data. Stays set if the login is interrupted.
    bool outdated = false;
    Life chain; ///< lifetime of the requests of the current login
    Entered entered;
    Failed failed;
    Life data; ///< lifetime of the requests for the lord's data
    int missing = 0;
    Callback complete;
    std::shared_ptr<void> overlay;
    engine::Timer startingOver;
};
