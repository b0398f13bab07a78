#pragma once

#include "engine/core/Event.h"
#include "game/core/texts/LocText.h"

struct PromoInfo;

/// Redeems promo codes, one at a time. A code is marked as used in the same save as its goods.
namespace PromoCodeController {

/// `code` is the text that the player has typed.
void RedeemCode(const std::string& code);
/// Redeems the code that waits under the player's name in the cloud.
void GrantPromoFromWeb();

// Every request raises `onPromoResultReturnE` or `onRedeemFailedE`.
inline engine::Event<> onWaitingForResultsE;
/// Raised when the code was granted.
inline engine::Event<const std::string& /*code*/, const PromoInfo&> onPromoResultReturnE;
inline engine::Event<const std::string& /*code*/, const LocText& /*why*/> onRedeemFailedE;

} // namespace PromoCodeController
