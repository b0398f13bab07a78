#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"
#include "services/notifications/Notice.h"

#include <vector>

namespace services {

/// Notices that the desktop shows while the game is closed or minimised. They are stored from the start, but nothing
/// outside the data folder is changed before the player has agreed.
class Notifications : public Service {
public:
    static Notifications& Instance();

    /// Loads what earlier runs have stored. If `mayUseDesktop` is false, no timer is set and the player is never asked.
    virtual void Open(bool mayUseDesktop) = 0;
    /// Stores all changes, and waits until the timer is set.
    virtual void Close() = 0;

    // ------------------------------------------------ the player's permission

    virtual bool IsAllowed() const = 0;
    /// Asks the player for permission, but only once, and only if a timer can be set. Later requests get the same
    /// answer, or false if the player can't be asked.
    virtual void RequestPermission(std::function<void(bool allowed)> answered) = 0;
    /// Shows the question. The game sets this, because the service has no access to the screen.
    std::function<void(std::function<void(bool allowed)> answer)> askPlayer;
    bool setsTimerWithoutWindow = false; ///< For tests: also sets the timer if the game has no window.

    // ------------------------------------------------ notices

    /// A kind of notice.
    struct Channel {
        std::string id, name, description;
    };
    /// Replaces any channel with the same id.
    virtual void RegisterChannel(const Channel& channel) = 0;
    virtual const std::vector<Channel>& Channels() const = 0;

    /// Sets the icon of all notices, as SVG.
    virtual void SetIcon(const std::string& svg) = 0;

    /// Returns the notice's id.
    virtual int Schedule(Notice notice) = 0;
    virtual void CancelWhere(const std::function<bool(const Notice&)>& isMeant) = 0;
    virtual const std::vector<Notice>& Scheduled() const = 0;
    /// Removes the notices that the desktop has shown while the game was minimised.
    virtual void DismissAll() = 0;
    virtual void Dismiss(int id) = 0;

    /// Call this once a frame. A game on the screen receives due notices itself, and the desktop doesn't show them.
    virtual void Update(bool isOnScreen) = 0;
    engine::Event<const Notice&> onReceived;
};

} // namespace services
