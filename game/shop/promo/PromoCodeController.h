#pragma once

#include "engine/core/Event.h"
#include "game/core/texts/LocText.h"

struct PromoInfo;

/// Redeems promo codes, one at a time. A code and its goods are stored together, and nothing is given unless all of it
/// can be.
namespace PromoCodeController {

/// As the player has typed it.
void RedeemCode(const std::string& code);
/// Redeems the code that waits under the player's name.
void GrantPromoFromWeb();

// Each request ends in one of the last two.
inline engine::Event<> onWaitingForResultsE;
inline engine::Event<const std::string& /*code*/, const PromoInfo&> onPromoResultReturnE; ///< It was granted.
inline engine::Event<const std::string& /*code*/, const LocText& /*why*/> onRedeemFailedE;

} // namespace PromoCodeController
