#pragma once

#include "game/persistence/prefs/Pref.h"

/// The ways into the pass, and what its screens share.
namespace PassWindows {

/// Nothing when it is open already.
void OpenBattlePass();
/// In a season's last minutes it tells the player to come back instead.
void ShowBattlePassPurchasePopup();

/// On the home page. Beyond the last tier they are worth coins, and look like it.
void ShowHeartsArrive();

/// The picture of the pass's season.
std::string BattlePassBanner();
/// What a tier's number stands on. It changes every ten tiers.
const char* TierSeal(int tier);
/// Empty where the pass doesn't show it.
std::string SeasonName();
std::string SeasonNumber();
/// "Earn Up To", and the sums of the premium track.
std::string TotalsText();

/// The tier that was celebrated last.
inline constexpr Pref<int> lastSeenTier{"lastBattlePassTier"};

} // namespace PassWindows
