#pragma once

#include "game/core/singletons/SceneSingleton.h"

#include <deque>
#include <functional>
#include <map>

/// What may want to show itself when the menu opens. A higher number goes first.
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

/// Keeps popups from falling over each other. It collects what is asked for in one frame and shows the most important
/// one. A fixed rule says which of the others follow, one by one as windows close; the rest is forgotten. A sale
/// follows none.
class PopupManager : public SceneSingleton<PopupManager> {
public:
    struct Popup {
        std::function<void()> show;
        bool allowQueuedPopups = false; ///< Custom popups: others may follow.
        bool popupAfterSeason = false;  ///< Custom popups: this one may follow the news of a season.
    };
    /// A type that waits already keeps what was asked for first. Does nothing outside the menu, or while it is hidden.
    static void Show(PopupType type, Popup popup);
    /// The same for a window that only has to be opened, by the name of its layout.
    static void Show(PopupType type, const std::string& layout);
    inline static engine::Event<const std::string& /*layout*/> onWindowRequested; ///< Its turn has come.

    /// A window has closed. The next one comes once no other is open.
    static void PopupClosed();

    /// While this component is active, whatever is asked for is forgotten. A chest that is being opened wants no
    /// company.
    inline static engine::Ref<engine::Component> blocker;

    void OnDisable() override;

private:
    using Entry = std::pair<PopupType, Popup>;
    static bool AllowQueuing(const Entry& current, const Entry& next);
    engine::Routine SpawnPopup();
    void ShowNext();

    std::map<PopupType, Popup, std::greater<>> popups; // asked for in this frame
    std::deque<Entry> popupQueue;                      // shown as windows close
    bool isCollecting = false;
};
