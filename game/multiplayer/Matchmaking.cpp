/*
 * Finds an opponent by joining a random room, or opens a room and waits if none fits.
 * RequestRandomMatch stores the kind of search in searchedType, which the later callbacks read to
 * decide what to do. Both paths meet in CheckStartGame, which reads the other player's properties
 * and either settles the match or skips the opponent. Cancel sets searchedType to None, so
 * callbacks still waiting do nothing.
 */
#include "game/multiplayer/Matchmaking.h"

#include "engine/core/Random.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbGameManager.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/lobby/PlayerProperties.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/multiplayer/lobby/RoomSyncListener.h"
#include "services/realtime/RoomClient.h"

using namespace services::realtime;
using namespace RoomKeys;

namespace {

const engine::Registered<Matchmaking> registeredMatchmaking;

/// Avoids strangers for a while after a suspiciously quick defeat. A cheating stranger whose device runs the match can
/// speed up creeps, and players must not lose like this twice in a row.
void AvoidInstantWinners(MatchResult result) {
    constexpr float tooSoon = 60;
    const bool isGuest = RoomClient::Instance().IsInRoom() && !RoomClient::Instance().IsMaster();
    if (result != MatchResult::Lose || !isGuest || !GameController::IsWithStranger()) return;
    const TDCore::GameControl& match = *TDCore::GameControl::Instance();
    // Players who give up after losing lives may be fleeing from such creeps.
    const bool gaveUpUnharmed = match.hasSurrendered && match.statistics.Of(true).lifeLostWaves.size() == 1;
    // A defeat at 30 counts, and so does giving up at 30 with two entries in lifeLostWaves. Giving
    // up at 30 with one entry doesn't.
    if (match.playTime < tooSoon && !gaveUpUnharmed) Matchmaking::AvoidStrangers();
}
const engine::PermanentSubscription avoidsInstantWinners(TDCore::onGameOverE, &AvoidInstantWinners);

// Used both to search for a room and to create one, so a change here affects both sides of the
// pairing.
Properties CoopRoom() { return {{CoopKey, std::string("true")}, {ArenaKey, std::string("random")}}; }

} // namespace

void Matchmaking::OnCreate() {
    SceneSingleton::OnCreate();
    // A refused search is the normal way to become the one who waits: no room fitted, so this
    // player opens one.
    RoomClient::Instance().onJoinRandomRefused.Subscribe(this, [this](RefusalCode) { CreateRoom(); });
    // Both events are needed. A guest finds the other player on joining, while the creator joins
    // an empty room and hears of the guest later.
    RoomClient::Instance().onJoinedRoom.Subscribe(this, &Matchmaking::CheckStartGame);
    RoomClient::Instance().onPlayerEntered.Subscribe(this, [this](const Player&) { CheckStartGame(); });
    RoomClient::Instance().LeaveRoom(); // the last match's room, before any more of its messages arrive
}

void Matchmaking::OnStart() { NbPhotonManager::Instance()->ResetPhotonToJoinedStatus(); }

// Builds the room filter around the player's trophies. With 1000 trophies, a range of 100, a
// threshold of 2000 and a general modifier of 1.5, the reach is 150 and the filter accepts 850 to
// 1150. Above the threshold, the reach is multiplied by the other modifier too.
std::string Matchmaking::TrophyFilter(int trophies, int range) {
    const RemoteSettings& settings = NbGameManager::settings;
    auto reach = static_cast<float>(range);
    if (trophies > settings.trophyThresholdToIncreaseSearch) reach *= settings.searchRangeAfterThresholdModifier;
    reach *= settings.generalTrophyRangeSearchModifier;
    // Converting a float that doesn't fit into an int is undefined, so extreme settings are cut
    // off first.
    const auto whole = [](float bound) { return static_cast<int>(std::clamp(bound, -1e9f, 1e9f)); };
    const auto middle = static_cast<float>(trophies);
    return fmt::format("{0} >= {1} AND {0} <= {2}", TrophyKey, whole(middle - reach), whole(middle + reach));
}

// Picks a random waiting time. Configured limits are used only for multiplayer types and only if
// both are set; a single -1 leads to the formula below.
float Matchmaking::GetTimeToWaitForRealOpponent(MatchType type, int trophies) {
    constexpr float notSet = -1;
    const RemoteSettings& settings = NbGameManager::settings;
    engine::Random& random = engine::Random::Decoration();
    const bool isCoop = type == MatchType::MultiplayerCoop;
    const float least = isCoop ? settings.coopMinSearchTimeAB : settings.pvpMinSearchTimeAB;
    const float most = isCoop ? settings.coopMaxSearchTimeAB : settings.pvpMaxSearchTimeAB;
    if (GameController::IsMultiplayerMatchtype(type) && least != notSet && most != notSet)
        return random.Range(least, most);

    float modifier = trophies > settings.trophyThresholdToIncreaseSearch ? settings.trophyMatchSearchTimeModifier : 1;
    // Replaces the trophy modifier instead of adding to it, so trophies don't matter in coop.
    if (isCoop) modifier = settings.coopMatchSearchTimeModifier;
    // With a modifier of 2, the time lies between 0.66 and 3 times the base before the limits
    // apply.
    return std::clamp(modifier * MATCH_FOUND_BASE_TIME * random.Range(0.33f, 1.5f), MATCH_FOUND_MIN_TIME,
                      MATCH_FOUND_MAX_TIME);
}

void Matchmaking::RequestRandomMatch(MatchType type, int range) {
    if (!RoomClient::Instance().IsConnectedAndReady() ||
        RoomClient::Instance().RoundTripMs() > NbGameManager::settings.maxMatchmakingPing)
        return engine::Log::Warning("Greater than maximum ping and not a custom match!");
    // While strangers are avoided, the request ends here without a message: no room is searched
    // for or opened.
    if (!GameController::IsMultiplayerMatchtype(type) || engine::Time::Real() < noStrangersUntil) return;

    Matchmaking& search = *Instance();
    search.searchedType = type;
    search.searchStartTicks = NbGameManager::GetUtcNowTicks();
    // Published before joining, because the other side reads these properties in CheckStartGame.
    PlayerProperties::Publish(GameController::match.player);
    NbPhotonManager::Instance()->WhenReady(&search, [&search, range] {
        // The type is read when the connection is ready, not when the request was made. If Cancel
        // came in between, neither branch runs.
        if (search.searchedType == MatchType::MultiplayerCoop) {
            RoomClient::Instance().JoinRandomRoom(DefaultLobby, "", CoopRoom());
        } else if (search.searchedType == MatchType::Multiplayer) {
            const std::string filter = TrophyFilter(GameController::match.player.trophies, range);
            engine::Log::Info("Find an opponent in {}", filter);
            RoomClient::Instance().JoinRandomRoom(CustomGameLobbyName, filter, {});
        }
    });
}

void Matchmaking::CreateRoom() {
    const MatchDescription& match = GameController::match;
    if (searchedType == MatchType::MultiplayerCoop) {
        RoomClient::Instance().CreateRoom(DefaultLobby, "", {}, CoopRoom(), {CoopKey});
    } else if (searchedType == MatchType::Multiplayer) {
        engine::Log::Info("Create a room for trophy of {} in arena {}", match.player.trophies, match.arena.id);
        // The creator's trophies are what a searching player's filter compares. Only the
        // searcher's range counts; the creator's own range isn't stored in the room.
        const Properties properties{{TrophyKey, match.player.trophies}, {ArenaKey, std::to_string(match.arena.id)}};
        RoomClient::Instance().CreateRoom(CustomGameLobbyName, "", {}, properties, {TrophyKey});
    }
}

void Matchmaking::Cancel() {
    RoomClient::Instance().LeaveRoom();
    // Static and usable without an instance, so the room is left even if there is no Matchmaking
    // in the scene.
    if (Available()) Instance()->searchedType = MatchType::None;
    if (RoomSyncListener::Available()) RoomSyncListener::Instance()->Cleanup();
}

// Each call starts the full period again from now; periods don't add up.
void Matchmaking::AvoidStrangers() { noStrangersUntil = engine::Time::Real() + secondsWithoutStrangers; }

void Matchmaking::CheckStartGame() {
    // The creator gets here alone after opening the room, and events may still come after an
    // opponent was accepted. Both cases end here.
    if (RoomClient::Instance().OtherPlayer() == nullptr || isSettled) return;
    const std::optional<MatchSide> opponent = PlayerProperties::Read(*RoomClient::Instance().OtherPlayer());
    if (!opponent) return SkipOpponent(*RoomClient::Instance().OtherPlayer());
    isSettled = true;
    // Measured only by the creator of a room from a random search, in milliseconds. With
    // MatchType::None no search was started, so there is no start time to use.
    if (searchedType != MatchType::None && RoomClient::Instance().IsCreator())
        TotalMatchSearchTime =
            (NbGameManager::GetUtcNowTicks() - searchStartTicks) / engine::Clock::ticksPerMillisecond;
    // The opponent is stored and the listener started before the event, so its subscribers find
    // both in place.
    GameController::match.opponent = *opponent;
    RoomSyncListener::Instance()->Listen();
    onOpponentEntered();
}

/// Called when the other player's deck can't be played. If this player opened the room, they keep waiting in it, so its
/// code stays valid.
void Matchmaking::SkipOpponent(const Player& other) {
    if (RoomClient::Instance().IsCreator()) return RoomClient::Instance().RejectGuest(other);
    // A guest without a random search has no other room to fall back on, so the search ends and
    // subscribers are told.
    if (searchedType == MatchType::None) {
        Cancel();
        return onOpponentUnusable();
    }
    RoomClient::Instance().LeaveRoom(false);
    // Doesn't search again, which might only find more players whose decks can't be played.
    NbPhotonManager::Instance()->WhenReady(this, [this] { CreateRoom(); });
}
