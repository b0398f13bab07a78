#pragma once

#include "services/Service.h"

namespace services {

/// A social network's SDK. It counts the game's starts, and may show its own dialogs over the game. On this machine, it
/// only writes to the event log.
class SocialNetwork : public Service {
public:
    static SocialNetwork& Instance();

    /// Calls `onGameShown` with false when a dialog covers the game, and with true when the dialog is gone.
    void Initialize(Callback<Nothing> done, std::function<void(bool isShown)> onGameShown);
    bool IsInitialized() const { return initialized; }
    void ActivateApp();

    /// For testers: simulates a dialog that covers the game, because this machine has none.
    void SetCovering(bool covers);
    bool IsCovering() const { return covering; }

private:
    std::function<void(bool)> tellShown;
    bool initialized = false, covering = false;
};

} // namespace services
