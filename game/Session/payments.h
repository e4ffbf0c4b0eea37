// Paying through the channel, for those who need nothing else of the session.
#pragma once

#include <string_view>

/// Otherwise the server is asked for a top-up directly.
bool paysThroughChannel();
/// In the name of the lord who plays. Has no result: the server confirms what was paid.
void SdkPay(std::string_view price, std::string_view productId, std::string_view productName,
            std::string_view count);
