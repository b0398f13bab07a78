#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <deque>
#include <functional>
#include <map>

/// The kinds of popups that `PopupManager` shows. Those with higher numbers are more important.
enum class PopupType {
    Tips = 150,
    PointEvent = 210,
    RemoteConfig = 230,
    ExistingSale = 240,
    SupportChest = 250,
    DailyCheckIn = 270,
    SaleChest = 300,
    GroupSale = 310,
    Rate = 320,
    Records = 330,
    Custom = 340,
    SeasonEnd = 350,
    NewSeasonDetails = 390,
    NewSeasonAnimation = 400,
    Profile = 450,
    Tutorial = 500
};

/// Of all popups requested in one frame, this shows the most important one. Some of the others follow, one by one as
/// windows close, and the rest are dropped.
class PopupManager : public SceneSingleton<PopupManager> {
public:
    struct Popup {
        std::function<void()> show;
        bool allowQueuedPopups = false; ///< For custom popups: whether others may follow this one.
        bool popupAfterSeason = false;  ///< For custom popups: whether this one may follow `NewSeasonDetails`.
    };
    /// Requests a popup. If this type was already requested in this frame, the first request is kept. Does nothing
    /// outside the menu.
    static void Show(PopupType type, Popup popup);
    /// Requests a popup that is simply a window, by the name of its layout.
    static void Show(PopupType type, const std::string& layout);
    /// Raised to open a requested window when its turn has come.
    inline static engine::Event<const std::string& /*layout*/> onWindowRequested;

    /// Called when a window has closed. The next popup appears once no window is open.
    static void PopupClosed();

    /// New requests are dropped while this component is active, for example while a chest is being opened.
    inline static engine::Ref<engine::Component> blocker;

    void OnDisable() override;

private:
    using Entry = std::pair<PopupType, Popup>;
    static bool AllowQueuing(const Entry& current, const Entry& next);
    engine::Routine SpawnPopup();
    void ShowNext();

    std::map<PopupType, Popup, std::greater<>> popups; // requested in this frame
    std::deque<Entry> popupQueue;                      // to be shown one by one as windows close
    bool isCollecting = false;
};
