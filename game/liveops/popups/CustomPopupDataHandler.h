#pragma once

#include <cstdint>
#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// A popup that operators have published, and the players who should see it.
struct CustomPopupInfo {
    enum class AuthStatus { Any = 0, SignedIn = 1, NotSignedIn = 2 };

    bool enabled = false;
    std::string prefabName; ///< A layout in the popups bundle.
    std::string playerPrefKey;
    bool popupAfterSeason = false, allowQueuedPopups = false;
    bool timeRestricted = false;
    std::int64_t startTime = 0, endTime = 0; ///< In UTC ticks, both inclusive.
    int minTrophies = 0, maxTrophies = 0;
    int activeEventType = 0; ///< If above 0, only for players who have started that special event.
    std::string activeEventUniqueID;
    AuthStatus authStatus = AuthStatus::Any;
    int maxTimesShown = 1;                     ///< If below 0, there is no limit.
    bool skipIOS = false, skipAndroid = false; ///< Desktops count as Android.
    bool oncePerSession = false;

    /// Returns the pref that counts how often the popup was shown. Several popups can share one.
    std::string GetPlayerPrefKey() const { return "CustomPopup" + playerPrefKey; }
    bool IsActive() const;
    bool AppliesToPlayer() const;

    void Describe(engine::Fields& f);
};

/// The catalog of published popups.
struct CustomPopupDataHandler {
    std::vector<CustomPopupInfo> customPopupInfos;

    static const CustomPopupDataHandler& Instance();
    /// Returns the first popup that the player should see now, or nullptr.
    const CustomPopupInfo* GetPopupToShow() const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
