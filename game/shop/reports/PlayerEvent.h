#pragma once

#include "game/core/Enums.h"

#include <string>

/// Reports what special events cost. The grants of road, pass, check-in and events report themselves.
namespace PlayerEvent {

// After the payment.
void StartSpecialEvent(EventID event, int gems, int tickets);
void RetrySpecialEvent(EventID event, int gems);
// The player has decided to pay gems.
void StartSpecialEventPinch(EventID event, int gems);
void RetrySpecialEventPinch(EventID event, int gems);

/// While the record still has his run.
void RetireFromSpecialEvent(EventID event);
/// "playerroster_12_340_7_215": each card with its overall rating.
std::string GetUserRosterForTaxonomy(EventID event);

void AdRewarded(const std::string& rewardType);

} // namespace PlayerEvent
