#pragma once

#include <cstdint>
#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// A popup that live operations publish, and who is to see it.
struct CustomPopupInfo {
    enum class AuthStatus { Any = 0, SignedIn = 1, NotSignedIn = 2 };

    bool enabled = false;
    std::string prefabName; ///< A layout of the popups bundle.
    std::string playerPrefKey;
    bool popupAfterSeason = false, allowQueuedPopups = false;
    bool timeRestricted = false;
    std::int64_t startTime = 0, endTime = 0; ///< UTC ticks, both inclusive.
    int minTrophies = 0, maxTrophies = 0;
    int activeEventType = 0; ///< Above 0: only for players who have started that special event.
    std::string activeEventUniqueID;
    AuthStatus authStatus = AuthStatus::Any;
    int maxTimesShown = 1;                     ///< Below 0: no limit.
    bool skipIOS = false, skipAndroid = false; ///< The desktop stands for Android.
    bool oncePerSession = false;

    /// Counts the showings. Entries may share one.
    std::string GetPlayerPrefKey() const { return "CustomPopup" + playerPrefKey; }
    bool IsActive() const;
    bool AppliesToPlayer() const;

    void Describe(engine::Fields& f);
};

/// The catalog of published popups.
struct CustomPopupDataHandler {
    std::vector<CustomPopupInfo> customPopupInfos;

    static const CustomPopupDataHandler& Instance();
    /// The first that applies to the player now, or none.
    const CustomPopupInfo* GetPopupToShow() const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
