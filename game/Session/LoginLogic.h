// The way from the login scene into the game: which server, which account, and the messages that lead to a
// lord in his city. Screens call it and hear how it went; the scenes that follow open by themselves.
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
    /// Asks for them. A refusal leaves the list empty; asking again is up to the player.
    void getServerList(Callback done, Callback failed = {});
    /// The chosen one, or the first; "" when there is none.
    std::string getServerName() const;
    void saveServerName(const std::string& name);
    /// "" when the chosen one can be entered, otherwise what to tell the player.
    std::string checkServer() const;

    // What is remembered of the player.
    void SaveUserInfo(const std::string& name, const std::string& password);
    std::string GetUserName() const;
    std::string GetPassWord() const;
    /// The battle's auto-fight switch.
    void SaveFightSet(bool on);
    bool GetFightSet() const;

    /// Whether an account and its password may be sent; if not, the player is told why. Registering gives the
    /// repeated password too.
    bool CheckRegisterLogin(const std::string& account, const std::string& password,
                            const std::string* again = nullptr);

    /// From the account screens into the game with the stored account: into the city, or to the creation of a
    /// lord. `entering` comes before the city opens, `refused` when the player may try again.
    void handleToMainLayer(Callback entering = {}, Callback refused = {});
    /// The same through the channel's SDK.
    void SdkLogin();
    /// Into the city with a lord who was just created.
    void HandelRoleLogin();

    // For the connection.
    /// Whether there is a login that has to be got back after a break.
    bool loggedIn() const { return stage != Stage::Outside; }
    /// Whether the lord has stood in his city since.
    bool inCity() const { return stage == Stage::Playing && !complete; }
    /// Gets it back, on the same server if that is still there, and answers once. Where the game cannot go on
    /// as it was, the player then enters it as after any login.
    enum class Relinked { SameServer, OtherServer, Nowhere };
    void relink(std::function<void(Relinked)> done);
    /// Forgets the login, and whatever was on its way to it.
    void leave();

private:
    enum class Stage { Outside, Creating, Playing };
    using Entered = std::function<void(bool hasLord)>;
    using Failed = std::function<void(int code)>;

    void dealLogin(Entered entered, Failed failed);
    void DealSDKLogin();
    void chooseServer(const std::string& name);
    void join();
    void enterMap();
    void fail(int code);
    void endChain(int code);
    /// What follows a login: the creation of a lord, or the first data and the city.
    void proceed(bool hasLord, Callback entering = {});
    void GetLoginData(Callback done);
    template <class Message, class Asked>
    void fetch(Message& message, Asked asked, int attempt = 1);
    void ShowLoading();
    int getServerID(const std::string& name) const;

    Session& session;
    Stage stage = Stage::Outside;
    /// The caches were emptied for another lord, and the screens still show the last one. It outlasts a login
    /// that breaks off in between.
    bool outdated = false;
    Life chain; ///< the messages of the login; the next one ends them
    Entered entered;
    Failed failed;
    Life data; ///< the requests for the first data
    int missing = 0;
    Callback complete;
    std::shared_ptr<void> overlay;
    engine::Timer startingOver;
};
