#pragma once

#include "services/Service.h"

namespace services {

/// A social network's kit: it counts the starts of the game, and may lay dialogs of its own over it. On this machine it
/// writes to the event log.
class SocialNetwork : public Service {
public:
    static SocialNetwork& Instance();

    /// `onGameShown` hears false when a dialog covers the game, and true when it has gone.
    void Initialize(Callback<Nothing> done, std::function<void(bool isShown)> onGameShown);
    bool IsInitialized() const { return initialized; }
    void ActivateApp();

    /// This machine has no such dialogs, so testers stand in for one.
    void SetCovering(bool covers);
    bool IsCovering() const { return covering; }

private:
    std::function<void(bool)> tellShown;
    bool initialized = false, covering = false;
};

} // namespace services
