/*
 * Keeps the latest end of a grace period in one preference, and compares it with the game's UTC
 * time.
 */
#include "game/economy/SaleGracePeriod.h"

#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/persistence/prefs/TimePref.h"

static constexpr TimePref saleGraceEnd{"popupSaleGracePeriodTicks"};

void SaleGracePeriod::SetPopupSaleGracePeriod(int hours) {
    const engine::DateTime end = NbGameManager::GetUtcNow().AddHours(hours);
    if (saleGraceEnd.Get() < end) saleGraceEnd = end;
}

bool SaleGracePeriod::MayShowExistingSale(bool checkFirstSession) {
    // At the exact end of the grace period, sales may be shown again.
    return (!checkFirstSession || Session::IsNewSession) && saleGraceEnd.Get() <= NbGameManager::GetUtcNow();
}
