// The keyring may first ask the player to unlock it, so a reply can take any time. Requests run in the
// background: the game waits only when it needs the password, and only for a few seconds.
#include "engine/secret.h"

#include <libsecret/secret.h>

#include <chrono>
#include <functional>
#include <future>

#include "engine/log.h"

namespace engine {

static const SecretSchema* schema() {
    static const SecretSchema schema = {
        "sanguo.account", SECRET_SCHEMA_NONE, {{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}}};
    return &schema;
}

/// A request to the keyring. Destroying it early cancels it.
class Secret::Request {
public:
    using Ask = std::function<std::string(GCancellable*, GError**)>;
    explicit Request(Ask ask)
        : answer(std::async(std::launch::async, [this, ask = std::move(ask)] {
              GError* error = nullptr;
              std::string found = ask(cancellable, &error);
              if (error) log("cannot use the keyring: {}", error->message);
              g_clear_error(&error);
              return found;
          })) {}
    ~Request() {
        g_cancellable_cancel(cancellable);
        answer.wait();
        g_object_unref(cancellable);
    }

    bool waitFor(int seconds) {
        return answer.wait_for(std::chrono::seconds(seconds)) == std::future_status::ready;
    }
    std::string result() { return answer.get(); }

private:
    GCancellable* cancellable = g_cancellable_new();
    std::shared_future<std::string> answer;
};

/// Whether the player has a keyring. If not, storing the password would create one and ask him, in the middle
/// of the game, to choose a password for it.
static bool keyringExists(GCancellable* cancellable, GError** error) {
    SecretService* service = secret_service_get_sync(SECRET_SERVICE_NONE, cancellable, error);
    if (!service) return false;
    SecretCollection* keyring = secret_collection_for_alias_sync(
        service, SECRET_COLLECTION_DEFAULT, SECRET_COLLECTION_NONE, cancellable, error);
    bool exists = keyring;
    g_clear_object(&keyring);
    g_object_unref(service);
    return exists;
}

Secret::Secret(std::string keyringName) : name(std::move(keyringName)) {
    if (name.empty()) return;
    looking = std::make_unique<Request>([this](GCancellable* cancellable, GError** error) {
        gchar* found =
            secret_password_lookup_sync(schema(), cancellable, error, "name", name.c_str(), nullptr);
        std::string secret = found ? found : "";
        secret_password_free(found);
        return secret;
    });
}

Secret::~Secret() {
    if (storing) storing->waitFor(2);
}

std::string Secret::get() {
    if (looking && looking->waitFor(3)) {
        known = looking->result();
        looking.reset();
    }
    return known;
}

void Secret::set(std::string secret) {
    looking.reset();
    known = std::move(secret);
    if (name.empty()) return;
    storing.reset(); // cancels the last request, so that the latest password is the one stored
    storing = std::make_unique<Request>([this, secret = known](GCancellable* cancellable, GError** error) {
        if (keyringExists(cancellable, error))
            secret_password_store_sync(schema(), SECRET_COLLECTION_DEFAULT, "三国", secret.c_str(),
                                       cancellable, error, "name", name.c_str(), nullptr);
        return std::string();
    });
}

} // namespace engine
