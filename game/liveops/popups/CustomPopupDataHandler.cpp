/*
 * Picks the first popup of a catalog list whose conditions the player meets. Each entry carries
 * its own conditions, and a single failed one rules it out; optional ones are skipped when their
 * field has a neutral value. The choice reads the player's record, the prefs, the session and the
 * sign-in service but changes none of them, so asking again doesn't use up a showing.
 */
#include "game/liveops/popups/CustomPopupDataHandler.h"

#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/bundles/Catalog.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "services/signin/SignIn.h"

static Catalog<CustomPopupDataHandler> customPopupCatalog("popups/CustomPopupData", &AssetManager::LoadCustomPopupData);

void CustomPopupInfo::Describe(engine::Fields& f) {
    f("enabled", enabled)("prefabName", prefabName)("playerPrefKey", playerPrefKey);
    f("popupAfterSeason", popupAfterSeason)("allowQueuedPopups", allowQueuedPopups);
    f("timeRestricted", timeRestricted)("startTime", startTime)("endTime", endTime);
    f("minTrophies", minTrophies)("maxTrophies", maxTrophies);
    f("activeEventType", activeEventType)("activeEventUniqueID", activeEventUniqueID)("authStatus", authStatus);
    f("maxTimesShown", maxTimesShown)("skipIOS", skipIOS)("skipAndroid", skipAndroid)("oncePerSession", oncePerSession);
}

bool CustomPopupInfo::IsActive() const {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    // Both ends count as inside the period.
    return !timeRestricted || (startTime <= now && now <= endTime);
}

bool CustomPopupInfo::AppliesToPlayer() const {
    const UserData& player = *UserData::Instance();
    if (!enabled || !IsActive() || skipAndroid) return false;
    // Both limits are inclusive: with 100 and 200, a player with 200 trophies passes and one with
    // 201 doesn't.
    if (player.TotalTrophies() < minTrophies || player.TotalTrophies() > maxTrophies) return false;
    // A negative maximum means no limit. With 3, counts 0 to 2 pass and 3 fails; with 0, even a
    // count of 0 fails.
    if (maxTimesShown >= 0 && NbPrefs::GetInt(GetPlayerPrefKey()) >= maxTimesShown) return false;
    if (oncePerSession && Session::SurfacedCustomPopup) return false;
    if (activeEventType > 0 && !player.HasStartedEvent(static_cast<EventID>(activeEventType))) return false;
    if (!activeEventUniqueID.empty() && !player.HasStartedEvent(activeEventUniqueID)) return false;
    const bool isSignedIn = !services::SignIn::Instance().UserId().empty();
    // Compares with the opposite state, so a value that is neither SignedIn nor NotSignedIn lets
    // everyone through.
    return authStatus != (isSignedIn ? AuthStatus::NotSignedIn : AuthStatus::SignedIn);
}

const CustomPopupDataHandler& CustomPopupDataHandler::Instance() { return customPopupCatalog.Get(); }

const CustomPopupInfo* CustomPopupDataHandler::GetPopupToShow() const {
    // List order is the priority. The returned pointer refers into this list, so it is valid only
    // while the list stays unchanged.
    const auto found = std::ranges::find_if(customPopupInfos, &CustomPopupInfo::AppliesToPlayer);
    return found != customPopupInfos.end() ? &*found : nullptr;
}

void CustomPopupDataHandler::Describe(engine::Fields& f) { f("customPopupInfos", customPopupInfos); }

void CustomPopupDataHandler::Audit(CatalogCheck& check) const {
    for (const CustomPopupInfo& popup : customPopupInfos) {
        check.That(static_cast<bool>(AssetManager::LoadTemplate(BundleType::Popups, popup.prefabName)),
                   "the bundle has no layout '{}'", popup.prefabName);
        check.That(popup.minTrophies <= popup.maxTrophies, "{}: minTrophies is above maxTrophies", popup.prefabName);
    }
}
