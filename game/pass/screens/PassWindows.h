#pragma once

#include "game/persistence/prefs/Pref.h"

/// Opens the windows of the pass, and contains what its screens share.
namespace PassWindows {

/// Does nothing if the window is already open.
void OpenBattlePass();
/// Opens the window that sells the pass. If the pass isn't on sale, tells the player so instead.
void ShowBattlePassPurchasePopup();

/// Animates new hearts on the home page, or coins if the hearts fill the bonus bank.
void ShowHeartsArrive();

/// Returns the picture of the season's pass.
std::string BattlePassBanner();
/// Returns the picture behind a tier's number, which depends on the tier.
const char* TierSeal(int tier);
/// These return an empty text if the pass doesn't show its name or number.
std::string SeasonName();
std::string SeasonNumber();
/// Returns "Earn Up To", followed by the totals of the premium track.
std::string TotalsText();

/// Only tiers above this one are celebrated.
inline constexpr Pref<int> lastSeenTier{"lastBattlePassTier"};

} // namespace PassWindows
