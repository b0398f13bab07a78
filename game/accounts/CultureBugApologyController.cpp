#include "game/accounts/CultureBugApologyController.h"

#include "game/accounts/FirebaseAuthenticator.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/Culture.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/AuditFields.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/record/fields/IdentityFields.h"

bool CultureBugApologyController::IsLikelyVictim(char decimalSeparator) {
    constexpr float targetVersionPlayed = 14.5f;
    constexpr int recoveredTrophyThreshold = 1000;
    const UserDataInfo& record = UserData::Instance()->userDataInfo;
    if (record.audit.saveBugEventSent || record.flags.versionPlayed != targetVersionPlayed ||
        record.TotalTrophies() > recoveredTrophyThreshold)
        return false;
    return decimalSeparator != '.' && FirebaseAuthenticator::UserSignedIn() && Inventory::FinishedLoading() &&
           std::ranges::any_of(Inventory::Instance()->playerInfoStatic, [](const PlayerInfoStatic* card) {
               return card->rarity == "Legendary" && card->CardCount() > 0;
           });
}

void CultureBugApologyController::Check() {
    if (!IsLikelyVictim(Culture::DecimalSeparator())) return;
    UserData& user = *UserData::Instance();
    PlayerStat stat;
    stat.adUnitId = user.userDataInfo.identity.firebaseUniqueId + '_' + FirebaseAuthenticator::UserID();
    stat.SendEvent("save_bug");
    user.userDataInfo.audit.saveBugEventSent = true;
    user.SaveUserData(true);
}
