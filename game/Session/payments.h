// Payments through the app store. Code that only sells something includes this instead of session.h.
#pragma once

#include <string_view>

/// Whether the player pays through the app store's SDK. If not, the client sends the purchase to the server.
bool paysThroughChannel();
/// Starts to buy a product for the current lord. The server confirms the payment later.
void SdkPay(std::string_view price, std::string_view productId, std::string_view productName,
            std::string_view count);
