// The login screen, and the popups that open in front of it. Each popup is a child of the screen that it
// covers, so that both close together.
#include "game/Login/LoginLayer.h"

#include "engine/scroll.h"
#include "engine/textfield.h"
#include "game/Common/cells.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Session/session.h"

using namespace engine;

namespace {

constexpr Colour COLOR_SERVERNAME{75, 43, 31}, COLOR_GRAY_LABLE{133, 133, 133};
constexpr int TAG_LAYER_ADD = 100;

LoginLogic& logic() { return Session::current().login; }

/// Opens a screen as a child of `over`, in place of an earlier child with the same tag.
template <class T, class... Arguments>
T* open(Node& over, int tag, Arguments&... arguments) {
    auto screen = std::make_unique<T>(arguments...);
    return screen->hasAllWidgets() ? &over.replaceChild(std::move(screen), tag) : nullptr;
}

/// Hides a node for as long as a screen is open.
void hideUnder(Node* screen, Node& node) {
    if (!screen) return;
    node.visible = false;
    screen->onScene = [node = Handle<Node>(node)](SceneEvent event) {
        if (event == SceneEvent::Cleanup && node) node->visible = true;
    };
}

class RegisterAgreementLayer : public Popup {
public:
    explicit RegisterAgreementLayer(Life& opener)
        : Popup(opener, "Image/RegisterAgreement.json", "img_bg", "btn_enter") {}
};

class RegisterLayer : public Popup {
public:
    RegisterLayer(Life& opener, LoginLayer& login)
        : Popup(opener, "Image/RegisterLoginLayer.json", "img_bg", "btn_close_r") {
        onTap("label_xy", [this] { open<RegisterAgreementLayer>(*this, TAG_LAYER_ADD, life); });
        auto enter = [this, &login] { login.enterAs(account.text(), password.text(), &again.text()); };
        onTap("btn_enter_r", enter);
        account.onReturn = [this](auto&) { password.focus(); };
        password.onReturn = [this](auto&) { again.focus(); };
        again.onReturn = [enter](auto&) { enter(); };
    }

private:
    TextField& account = widget<TextField>("field_account");
    TextField& password = widget<TextField>("field_password");
    TextField& again = widget<TextField>("field_again");
};

class AccountLoginLayer : public Popup {
public:
    AccountLoginLayer(Life& opener, LoginLayer& login, const std::string& known)
        : Popup(opener, "Image/AccountLoginLayer.json", "img_ac_bg", "btn_close") {
        account.setText(known);
        onTap("btn_register", [this, &login] {
            // The registration popup does not cover the close button of the account popup, so that button is
            // hidden.
            hideUnder(open<RegisterLayer>(*this, TAG_LAYER_ADD, life, login), widget("btn_close"));
        });
        auto enter = [this, &login] { login.enterAs(account.text(), password.text()); };
        onTap("btn_enterGame", enter);
        account.onReturn = [this](auto&) { password.focus(); };
        password.onReturn = [enter](auto&) { enter(); };
    }

private:
    TextField& account = widget<TextField>("field_account");
    TextField& password = widget<TextField>("field_password");
};

class ServerChooseLayer : public Popup {
public:
    ServerChooseLayer(Life& opener, LoginLayer& login)
        : Popup(opener, "Image/ServerChooseLayer.json", "img_bg", "btn_close"), login(login) {
        setCaption(onTap("img_selected_bg", [this] { remove(); }), logic().getServerName());
        CellList servers{widget<ListView>("listView_server"), "Server_list_item", {"img_item1", "img_item2"}};
        const auto& known = Session::current().data.g_ServerListTable;
        servers.fill(int(known.size()), [this, known](View cell, int index) {
            const std::string& name = known[std::size_t(index)].ServerName;
            cell.node().tag = TAG_LAYER_ADD + index + 1;
            setCaption(cell.node(), name);
            cell.onTap([this, name] { choose(name); });
        });
    }

private:
    void choose(const std::string& name) {
        logic().saveServerName(name);
        login.updateSelectServerName();
        remove();
    }

    LoginLayer& login;
};

} // namespace

LoginLayer::LoginLayer() : Screen("Image/LoginUILayer.json") {
    auto account = [this] { askForAccount(); };
    auto choose = [this] {
        hideUnder(open<ServerChooseLayer>(*this, layerServerChoose_Tag, life, *this), *layout);
    };
    // The servers may have changed since this screen opened.
    onTap("img_bg_server", [this, choose] { fetchServers(choose); });
    onTap("img_bg_input", account);
    onTap("btn_account", account);
    onTap("btn_enter_g", [this] {
        // Without a keyring, the password is forgotten when the game ends, and the player has to enter it
        // again.
        if (logic().GetUserName().empty() || !logic().GetPassWord().empty()) return enter();
        askForAccount(logic().GetUserName());
        createTimeLayer("请重新输入密码");
    });
    UpdateAccount();
    // If the gateway has just failed to send the server list, the list is only requested again when the
    // player taps the server field or logs in.
    const Session& session = Session::current();
    if (session.network.returnedToLogin() && session.data.g_ServerListTable.empty()) return;
    run(sequence(wait(.1), call([this] {
                     // If the player is already logging in, requesting the list would stop that.
                     if (!Session::current().packets.waiting()) fetchServers();
                 })));
}

void LoginLayer::fetchServers(std::function<void()> then) {
    auto answered = life.guard([this, then] {
        if (Session::current().data.g_ServerListTable.empty()) return createTimeLayer("没有服务器列表");
        updateSelectServerName();
        if (then) then();
    });
    // If the gateway refuses to send the list, the player is only told if he has tapped the server field.
    logic().getServerList(answered, then ? answered : LoginLogic::Callback());
}

void LoginLayer::updateSelectServerName() {
    std::string name = logic().getServerName();
    if (name.empty()) return; // there is no list yet
    logic().saveServerName(name);
    auto& label = widget<Label>("label_server");
    label.setText(name);
    fit(label, 160);
    label.setColour(logic().checkServer().empty() ? COLOR_SERVERNAME : COLOR_GRAY_LABLE);
}

void LoginLayer::UpdateAccount() {
    std::string name = logic().GetUserName();
    auto& label = widget<Label>("label_account");
    label.setText(name.empty() ? "点击输入账号" : name);
    fit(label, 180);
    label.setColour(name.empty() ? COLOR_GRAY_LABLE : COLOR_SERVERNAME);
}

void LoginLayer::enterAs(const std::string& account, const std::string& password, const std::string* again) {
    if (!logic().CheckRegisterLogin(account, password, again)) return;
    logic().SaveUserInfo(account, password);
    enter();
}

void LoginLayer::askForAccount(const std::string& known) {
    auto* form = open<AccountLoginLayer>(*this, layerNLogin_Tag, life, *this, known);
    hideUnder(form, *layout);
    if (form && !known.empty()) form->find<TextField>("field_password")->focus();
}

void LoginLayer::enter() {
    // If the login fails although the chosen server is available, and no account is stored, the player is
    // asked for one.
    auto refused = life.guard([this] {
        updateSelectServerName(); // the list may have arrived only now
        if (logic().GetUserName().empty() && logic().checkServer().empty()) askForAccount();
    });
    logic().handleToMainLayer(life.guard([this] { remove(); }), refused);
}
