/*
 * Keeps the description of the current match in one static object and answers questions about it.
 * Play replaces that description before it loads the scene, so the scene finds it in place, while
 * SetMatchType and SetDeck change parts of it and can refuse. The remaining functions only read,
 * either the description or the state of the room.
 */
#include "game/battle/match/GameController.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/multiplayer/RemoteCalls.h"
#include "services/realtime/RoomClient.h"

void GameController::Play(MatchDescription description, const char* scene) {
    match = std::move(description);
    countsForPlayer = false;
    MatchEntry::TakeStake(); // forfeits the player's own match if one is still running
    engine::SceneManager::Load(scene);
}

void GameController::SetMatchType(MatchType type, EventID eventId) {
    if (type == MatchType::SpecialEvent && eventId <= EventID::NoEvent) {
        engine::Log::Error("Need Special event's event ID.");
        return;
    }
    match.type = type;
    match.eventId = eventId;
}

void GameController::SetDeck(bool isPlayer, std::vector<MatchCard> deck) {
    if (MatchupsLocked)
        engine::Log::Info("Cannot change locked matchup (likely Cassette trying to change multiplayer towers)");
    else match.Side(isPlayer).deck = std::move(deck);
}

bool GameController::IsMasterClient() { return RemoteCalls::IsMaster(); }

bool GameController::IsPartnerAway() {
    const auto& client = services::realtime::RoomClient::Instance();
    return client.IsInRoom() && (client.OtherPlayer() == nullptr || client.OtherPlayer()->isInactive);
}

// Co-op is tested first, so the co-op tutorial is "Coop". Every other type that isn't a special
// event is "PvP", including rematches and tutorials. An event without a name is filed under
// Draft's.
std::string GameController::GetGameMode(const MatchDescription& of) {
    if (MatchIsCoop(of.type)) return "Coop";
    if (of.type != MatchType::SpecialEvent) return "PvP";
    const std::string event = EventIdString(of.eventId);
    return event.empty() ? EventIdString(EventID::Draft) : event;
}
