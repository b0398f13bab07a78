#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"
#include "services/notifications/Notice.h"

#include <vector>

namespace services {

/// Notices that the desktop shows while the game is closed or minimised. They are kept from the first moment on, but
/// nothing outside the data folder is touched before the player has said yes.
class Notifications : public Service {
public:
    static Notifications& Instance();

    /// Reads what earlier runs left. A deployment may keep away from the desktop altogether.
    virtual void Open(bool mayUseDesktop) = 0;
    /// Stores all changes, and waits until the timer is set.
    virtual void Close() = 0;

    // ------------------------------------------------ the player's permission

    virtual bool IsAllowed() const = 0;
    /// Asks the player, once in his life, and only where a timer can be set. Every other request gets his earlier
    /// answer, or no.
    virtual void RequestPermission(std::function<void(bool allowed)> answered) = 0;
    /// Puts the question on the screen. The service knows none, so the game lends it this.
    std::function<void(std::function<void(bool allowed)> answer)> askPlayer;
    bool setsTimerWithoutWindow = false; ///< For tests.

    // ------------------------------------------------ notices

    /// A kind of notice.
    struct Channel {
        std::string id, name, description;
    };
    /// Replaces the one with this id.
    virtual void RegisterChannel(const Channel& channel) = 0;
    virtual const std::vector<Channel>& Channels() const = 0;

    /// The picture of all notices, as SVG.
    virtual void SetIcon(const std::string& svg) = 0;

    /// Answers its id.
    virtual int Schedule(Notice notice) = 0;
    virtual void CancelWhere(const std::function<bool(const Notice&)>& isMeant) = 0;
    virtual const std::vector<Notice>& Scheduled() const = 0;
    /// Takes away what the desktop has shown while the game was minimised.
    virtual void DismissAll() = 0;
    virtual void Dismiss(int id) = 0;

    /// Once a frame. A game on the screen takes the notices that are due itself, and the desktop shows nothing.
    virtual void Update(bool isOnScreen) = 0;
    engine::Event<const Notice&> onReceived;
};

} // namespace services
