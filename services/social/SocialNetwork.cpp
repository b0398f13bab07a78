/*
 * Keeps a flag for whether a dialog covers the game, and passes each change of it to the one
 * callback that `Initialize` stored.
 */
#include "services/social/SocialNetwork.h"

#include "services/eventlog/EventLog.h"

#include <utility>

namespace services {

SocialNetwork& SocialNetwork::Instance() {
    static SocialNetwork network;
    return network;
}

void SocialNetwork::Initialize(Callback<Nothing> done, std::function<void(bool)> onGameShown) {
    tellShown = std::move(onGameShown);
    Reply<Nothing>(std::move(done), [this] {
        initialized = true;
        return Nothing();
    });
}

void SocialNetwork::ActivateApp() { EventLog::Write("social", "activate_app"); }

void SocialNetwork::SetCovering(bool covers) {
    // `exchange` returns the old flag, so setting the same value again tells nobody. The callback
    // gets the opposite: covering means not shown.
    if (std::exchange(covering, covers) != covers && tellShown) tellShown(!covers);
}

} // namespace services
