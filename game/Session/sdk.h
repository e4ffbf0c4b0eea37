// The channel's SDK: it knows who the player is, and takes his payments.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// What is bought, as the channel wants to know it.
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
    /// Lets the player log in at the channel, and then calls back, never at once.
    virtual void SdkLogin(std::function<void(std::string user, std::string channel)> then) = 0;
    /// Has no result: the server confirms what was paid. Every tap on a product calls this, the second of a
    /// double click too, so the channel asks the player before it takes his money.
    virtual void SdkPay(const Payment& payment) = 0;
};
