// The player's password and the desktop's keyring.
#include "engine/secret.h"

#include <gtest/gtest.h>
#include <libsecret/secret.h>

#include <string>

using engine::Secret;

namespace {

struct Keyring {
    bool exists = true;
    std::string password;
} keyring;

template <class T>
T* anyObject() {
    return static_cast<T*>(g_object_new(G_TYPE_OBJECT, nullptr));
}

} // namespace

// These replace the functions of libsecret.
extern "C" SecretService* secret_service_get_sync(SecretServiceFlags, GCancellable*, GError**) {
    return anyObject<SecretService>();
}
extern "C" SecretCollection* secret_collection_for_alias_sync(
    SecretService*, const gchar*, SecretCollectionFlags, GCancellable*, GError**) {
    return keyring.exists ? anyObject<SecretCollection>() : nullptr;
}
extern "C" gchar* secret_password_lookup_sync(const SecretSchema*, GCancellable*, GError**, ...) {
    return keyring.password.empty() ? nullptr : g_strdup(keyring.password.c_str());
}
extern "C" gboolean secret_password_store_sync(const SecretSchema*, const gchar*, const gchar*,
                                               const gchar* password, GCancellable*, GError**, ...) {
    keyring.password = password;
    return true;
}

TEST(Secret, IsStoredOnlyInAKeyringThatExists) {
    for (bool exists : {true, false}) {
        keyring = {exists, ""};
        {
            Secret secret("account");
            secret.set("taoyuan3");
            EXPECT_EQ(secret.get(), "taoyuan3");
        }
        EXPECT_EQ(Secret("account").get(), exists ? "taoyuan3" : "");
    }
}
