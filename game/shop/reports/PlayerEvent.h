#pragma once

#include "game/core/Enums.h"

#include <string>

/// Reports on special events and rewarded ads. Rewards from the trophy road, the pass, check-ins and events need no
/// call: `UserData::OnRewardGranted` triggers their reports.
namespace PlayerEvent {

// Call these after the payment.
void StartSpecialEvent(EventID event, int gems, int tickets);
void RetrySpecialEvent(EventID event, int gems);
// Call these when the player can't pay.
void StartSpecialEventPinch(EventID event, int gems);
void RetrySpecialEventPinch(EventID event, int gems);

/// Call this before the player's results in the event are deleted.
void RetireFromSpecialEvent(EventID event);
/// Returns a text such as "playerroster_12_340_7_215": each card's id with its overall rating.
std::string GetUserRosterForTaxonomy(EventID event);

void AdRewarded(const std::string& rewardType);

} // namespace PlayerEvent
