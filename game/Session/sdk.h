// The SDK of the app store that distributes the game (the "channel"). It logs the player in and takes
// payments.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// A purchase, with everything that the app store needs to know.
struct Payment {
    std::string price, productId, productName;
    std::int64_t server = 0;
    std::string count;
    std::int64_t player = 0;
    std::string lordName;
    int lordLevel = 0;
};

class ChannelSdk {
public:
    virtual ~ChannelSdk() = default;
    /// Logs the player in at the app store, then calls `then`, always after this function has returned.
    virtual void SdkLogin(std::function<void(std::string user, std::string channel)> then) = 0;
    /// Starts a payment, which the server confirms later. A double tap starts only one payment, but a later
    /// tap starts another, even before the first is confirmed. The app store therefore has to ask the player
    /// before it charges him.
    virtual void SdkPay(const Payment& payment) = 0;
};
