// Payments through the channel, for code that uses nothing else of the session.
#pragma once

#include <string_view>

/// Whether purchases go through the channel's SDK. If not, the server is asked for them directly.
bool paysThroughChannel();
/// Starts to buy a product for the current lord. The server confirms the payment later.
void SdkPay(std::string_view price, std::string_view productId, std::string_view productName,
            std::string_view count);
