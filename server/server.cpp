// The server's sockets, accounts and saves, and what tests can make it do.
#include "server/server.h"

#include <sodium.h>

#include <map>
#include <ranges>
#include <vector>

#include "engine/log.h"
#include "engine/store.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/connection.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/answers/tutorial.h"
#include "server/guest.h"
#include "server/world/lords.h"
#include "server/world/vip.h"

using engine::Json;

namespace {

/// Raise this number when older builds would misread a new save, so that they set the file aside. New fields
/// do not require that.
constexpr int saveFormat = 1;
/// Seconds between two automatic saves, and between two warnings that saving fails. The server counts these
/// seconds itself, since the device's clock may be changed. Saving after every request would write some
/// hundred kilobytes each time.
constexpr int betweenSaves = 10, betweenWarnings = 300;

struct Waiting {
    std::weak_ptr<Connection> connection;
    int type, id;
    Json::List body;
};

std::string randomName() {
    unsigned char bytes[16];
    randombytes_buf(bytes, sizeof bytes);
    char text[33];
    return sodium_bin2hex(text, sizeof text, bytes, sizeof bytes);
}

} // namespace

template <>
inline constexpr auto wire<Account> = fields<&Account::name, &Account::hash>;

struct Server::Inside {
    using Socket = ConnectionOver<asio::ip::tcp::socket>;

    Inside(Server& server, engine::Clock& clock, engine::Dice& dice, std::filesystem::path file)
        : server(server), clock(clock), dice(dice), store(std::move(file)) {
        if (sodium_init() < 0) engine::log("server: libsodium did not start");
        if (load()) return;
        accounts.clear();
        lords.clear();
        store.setAside();
    }

    bool load() {
        int form = 0;
        const Json& all = store.at("lords");
        if (!saved::read(store.at("form"), form) || form > saveFormat ||
            !saved::read(store.at("accounts"), accounts) || !(all.isNull() || all.isList()))
            return false;
        return std::ranges::all_of(all.list(), [&](const Json& lord) {
            auto world = lord[1].integer(), id = lord[2]["id"].integer();
            return lord[0].isText() && world && id &&
                   makeLord(lord[0].string(), int(*world), *id).load(lord[2]);
        });
    }

    /// The lord of an account on a world, created if necessary. Lords from the save file already have an id.
    Player& makeLord(const std::string& account, int world, std::int64_t id = 0) {
        auto& place = lords[{account, world}];
        if (!place)
            place =
                std::make_unique<Player>(PlayerId(id ? id : 1000 + std::int64_t(lords.size())), clock, dice);
        return *place;
    }

    void accept() {
        acceptor.async_accept([this](std::error_code error, asio::ip::tcp::socket socket) {
            if (error) return;
            socket.set_option(asio::ip::tcp::no_delay(true), error);
            auto connection = std::make_shared<Socket>(std::move(socket));
            auto guest = std::make_shared<Guest>(server, *connection);
            std::weak_ptr<Connection> weak = connection;
            connection->received = [this, guest, weak](Frame frame) {
                answer(weak.lock(), *guest, std::move(frame));
            };
            connection->failed = [this, guest] { leave(*guest); };
            connections.push_back({connection, guest});
            connection->start();
            accept();
        });
    }

    void leave(Guest& guest) {
        if (guest.player) guest.player->sendPush = {};
        guest.player = nullptr;
    }

    /// Opens the server's port without accepting connections: they are refused until listen() is called.
    void takePort() {
        std::error_code ignored;
        acceptor.close(ignored);
        asio::ip::tcp::endpoint here(asio::ip::address_v4::loopback(), port);
        acceptor.open(here.protocol());
        acceptor.set_option(asio::socket_base::reuse_address(true));
        acceptor.bind(here);
        port = acceptor.local_endpoint().port();
    }

    void listen() {
        acceptor.listen();
        accept();
    }

    void answer(const std::shared_ptr<Connection>& connection, Guest& guest, Frame frame) {
        auto json = Json::parse(frame.data);
        if (!json || !json->isList())
            return engine::log("server: request ({}, {}) is not a JSON array", frame.type, frame.id);
        if (server.onRequest) server.onRequest(frame.type, frame.id, json->list());
        const AnyRequest* request = answers.request(frame.type, frame.id);
        if (!request) return engine::log("server: no answer for request ({}, {})", frame.type, frame.id);

        Body body(std::move(json->edit()));
        guest.token = body.next<std::string>();
        guest.id = body.next<PlayerId>();
        Reply reply;
        const AnyRequest* actual = actualRequest(*request, body);
        bool cut = std::exchange(cutting, actual == cutting ? nullptr : cutting) == actual;
        if (cut && guest.player) guest.player->sendPush = {};
        if (auto refusal = refusals.find(actual); refusal != refusals.end() && !refusal->second.empty()) {
            reply = {std::move(refusal->second.front())};
            reply.replyAs = actual;
            refusal->second.erase(refusal->second.begin());
        } else if (!allowed(guest, *request)) {
            reply = ::refuse();
        } else {
            reply = (*answers.find(frame.type, frame.id))(guest, body);
        }
        changed = true;
        if (cut) return server.breakConnections();
        if (guest.player) guest.player->pushChanges();
        if (reply.body.empty()) return;
        if (reply.replyAs) request = reply.replyAs;
        send({connection, request->replyType, request->replyId, std::move(reply.body)});
    }

    /// Requests to the gateway and the login at the map server are always allowed. Everything else needs a
    /// lord and his newest token; only heartbeats do without the token.
    bool allowed(const Guest& guest, const AnyRequest& request) const {
        if (request.type == TYPE_C_GS || request.id == C_MS_LOGIN) return true;
        if (guest.player && (guest.token == "0" ? request.id == C_MS_HEART : tokenHolds(guest))) return true;
        engine::log("server: request ({}, {}) came without a valid login", request.type, request.id);
        return false;
    }
    bool tokenHolds(const Guest& guest) const {
        for (const Login& login : logins)
            if (login.token == guest.token)
                return login.player == guest.id && login.player == guest.player->id;
        return false;
    }

    void send(Waiting message) {
        if (held) return void(waiting.push_back(std::move(message)));
        auto connection = message.connection.lock();
        if (!connection || connection->isClosed()) return;
        if (server.tamper && message.type == TYPE_MS_C) server.tamper(message.id, message.body);
        std::string text = Json(std::move(message.body)).serialized();
        // Long messages are always split, so that the client's code for joining them stays in use.
        std::size_t count = std::max<std::size_t>(pieces, text.size() / 8192 + 1),
                    size = (text.size() + count - 1) / count;
        for (std::size_t i = 0; i < count; ++i) {
            std::size_t from = std::min(text.size(), i * size);
            connection->send({message.type, message.id, int(count - 1 - i), 0, text.substr(from, size)});
        }
    }

    void save() {
        store.set("form", saveFormat);
        store.set("accounts", saved::write(accounts));
        Json::List out;
        for (const auto& [key, lord] : lords) out.push_back(Json::List{key.first, key.second, lord->save()});
        store.set("lords", std::move(out));
        store.save();
        changed = false;
        nextSave = seconds + betweenSaves;
    }

    /// Called if the store still has changes after a save. Makes the next automatic save try again.
    void saveFailed() {
        changed = true;
        if (!server.cannotSave || seconds < nextWarning) return;
        nextWarning = seconds + betweenWarnings;
        server.cannotSave();
    }

    struct Connected {
        std::shared_ptr<Connection> connection;
        std::shared_ptr<Guest> guest;
    };

    Server& server;
    engine::Clock& clock;
    engine::Dice& dice;
    engine::Store store;
    Answers answers;
    std::vector<Account> accounts;
    std::vector<Login> logins;
    const std::string ticket = randomName();
    std::map<std::pair<std::string, int>, std::unique_ptr<Player>> lords; ///< by account and world
    bool changed = false; ///< whether anything may have changed since the last save
    std::int64_t lastSecond = 0, seconds = 0, nextSave = 0, nextWarning = 0;

    std::map<const AnyRequest*, std::vector<Json::List>> refusals;
    std::vector<Waiting> waiting;
    const AnyRequest* cutting = nullptr;
    bool held = false;
    int pieces = 1;

    asio::io_context context;
    asio::ip::tcp::acceptor acceptor{context};
    unsigned short port = 0;
    std::vector<Connected> connections;
};

Server::Server(engine::Clock& clock, engine::Dice& dice, std::filesystem::path file)
    : inside(std::make_unique<Inside>(*this, clock, dice, std::move(file))) {
    inside->takePort();
    inside->listen();
}

Server::~Server() {
    for (auto& [connection, guest] : inside->connections) connection->close();
    if (inside->changed) inside->save(); // the store finishes it
}

int Server::port() const { return inside->port; }

bool Server::pump() {
    inside->context.restart();
    bool busy = inside->context.poll() > 0;
    std::erase_if(inside->connections, [](const auto& one) { return one.connection->isClosed(); });
    if (std::exchange(inside->lastSecond, inside->clock.now()) != inside->clock.now()) {
        ++inside->seconds;
        for (auto& [connection, guest] : inside->connections)
            if (guest->player) {
                inside->answers.passTime(*guest->player);
                guest->player->pushChanges();
            }
    }
    if (inside->store.hasChanges()) inside->saveFailed();
    if (inside->changed && inside->seconds >= inside->nextSave) inside->save();
    return busy;
}

bool Server::allDelivered() const {
    for (const auto& [connection, guest] : inside->connections)
        if (!connection->allDelivered()) return false;
    return true;
}

const std::string& Server::ticket() const { return inside->ticket; }

bool Server::firstLordHasAccount() const {
    auto named = inside->lords | std::views::filter([](auto& one) { return !one.second->main.name.empty(); });
    auto first = std::ranges::min_element(named, {}, [](auto& one) { return one.second->id; });
    return first != named.end() && first->first.first != channelPlayer;
}

void Server::paid(const Payment& payment) {
    for (auto& [key, lord] : inside->lords)
        if (lord->id.value == payment.player && topUp(*lord, int(toNumber(payment.productId)))) {
            inside->changed = true;
            lord->pushChanges();
            lord->push(MS_C_RECHARGE);
        }
}

Player& Server::lord(std::string_view account) {
    Player& lord = inside->makeLord(std::string(account), 1);
    if (lord.main.name.empty()) makeVeteran(lord, std::string(account));
    return lord;
}
void Server::save() {
    inside->save();
    inside->store.flush();
}

void Server::refuseWith(const AnyRequest& request, Json::List body) {
    inside->refusals[&request].push_back(std::move(body));
}
void Server::hold() { inside->held = true; }
void Server::release(bool backwards) {
    inside->held = false;
    auto messages = std::exchange(inside->waiting, {});
    if (backwards) std::reverse(messages.begin(), messages.end());
    for (auto& message : messages) inside->send(std::move(message));
}
void Server::breakConnections() {
    for (auto& [connection, guest] : inside->connections) {
        inside->leave(*guest);
        connection->close();
    }
}
void Server::breakConnectionsAfter(const AnyRequest& request) { inside->cutting = &request; }
void Server::listen(bool open) {
    // A server that stops listening keeps its port, or another program could take it meanwhile.
    open ? inside->listen() : inside->takePort();
}
void Server::fragment(int pieces) { inside->pieces = pieces; }
void Server::sendRaw(std::string_view bytes) {
    for (auto& [connection, guest] : inside->connections) connection->sendBytes(bytes);
}

std::vector<void (*)(Answers&)>& Answers::features() {
    static std::vector<void (*)(Answers&)> all;
    return all;
}
Answers::Answers() {
    for (auto answer : features()) answer(*this);
}
Player& Answers::lordOf(Guest& guest) { return *guest.player; }

bool Guest::open(const std::string& name, const std::string& password) {
    auto& accounts = server.inside->accounts;
    for (const Account& account : accounts)
        if (account.name == name)
            return crypto_pwhash_str_verify(account.hash.c_str(), password.data(), password.size()) == 0;
    // A fast hash is enough, because these accounts exist only on the player's own machine.
    char hash[crypto_pwhash_STRBYTES];
    if (crypto_pwhash_str(hash, password.data(), password.size(), crypto_pwhash_OPSLIMIT_MIN + 1, 1 << 20) !=
        0)
        return false;
    accounts.push_back({name, hash});
    return true;
}

int Guest::worldWithLord(const std::string& account, int wanted) const {
    int found = 0;
    for (const auto& [key, lord] : server.inside->lords)
        if (key.first == account && !lord->main.name.empty() && (!found || key.second == wanted))
            found = key.second;
    return found ? found : wanted;
}

Login& Guest::login(const std::string& account, int world) {
    auto& logins = server.inside->logins;
    std::erase_if(logins, [&](const Login& login) { return login.account == account; });
    Player& lord = server.inside->makeLord(account, world);
    if (lord.main.name.empty() && !server.veteran.empty()) makeVeteran(lord, server.veteran);
    return logins.emplace_back(Login{account, world, lord.id, randomName(), 1});
}

Login* Guest::current() const {
    for (Login& login : server.inside->logins)
        if (login.token == token && login.player == id) return &login;
    return nullptr;
}

void Guest::enter(const Login& login) {
    for (auto& [other, guest] : server.inside->connections)
        if (guest->player && guest->player->id == login.player && guest.get() != this) {
            guest->player->pushBody(MS_C_FORCE_OFFLINE, {0, 45});
            guest->player = nullptr;
        }
    player = &server.inside->makeLord(login.account, login.world);
    player->sendPush = [inside = server.inside.get(),
                        connection = connection.weak_from_this()](int id, Json::List body) {
        inside->changed = true;
        inside->send({connection, TYPE_MS_C, id, std::move(body)});
    };
    player->settle();
}
