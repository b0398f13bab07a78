#include "game/battle/match/stakes/UnsettledDuel.h"

#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/lobby/PlayerProperties.h"
#include "game/multiplayer/match/MatchInterruptions.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "services/cloud/CloudApp.h"
#include "services/database/Database.h"
#include "services/device/Device.h"

using services::Database;
using namespace TDCore;

namespace {

struct Duel {
    std::string id, server;
    std::string device;       ///< The installation on which the duel was played.
    std::int64_t beganAt = 0; ///< In UTC ticks. 0 once the player has lost.
    MatchStake stake;
    MatchDescription match;

    void Describe(engine::Fields& f) {
        f("id", id)("server", server)("device", device)("beganAt", beganAt)("stake", stake)("match", match);
    }
};

constexpr const char* prefsKey = "UnsettledDuels";

/// Returns no duels if another version of the game has stored them in a way that can't be read.
std::vector<Duel> Stored() {
    const std::string text = NbPrefs::GetString(prefsKey);
    if (text.empty()) return {};
    try {
        return engine::FromJson<std::vector<Duel>>(text);
    } catch (const std::exception&) {
        return {};
    }
}

void Store(const std::vector<Duel>& duels) { NbPrefs::SetString(prefsKey, duels.empty() ? "" : engine::ToJson(duels)); }

void Settle(const Duel& duel, bool hasWon) {
    if (hasWon && (MatchEntry::IsRunning() || !Matchmaking::Available())) return; // only the menu can announce a win
    std::vector<Duel> duels = Stored();
    const bool isKnown = std::erase_if(duels, [&](const Duel& each) { return each.id == duel.id; }) > 0;
    if (!isKnown) return; // it was settled by an earlier answer, or belonged to progress that has been replaced
    Store(duels);
    if (!hasWon) return;

    MatchStake stake = duel.stake;
    stake.pregameWinStreak += UserData::Instance()->WinStreak(); // the player may have won other matches since
    // The menu may already be describing the next match.
    MatchDescription next = std::exchange(GameController::match, duel.match);
    try {
        Settlement::Settle(stake, MatchResult::Win, 0);
    } catch (const std::exception& failure) {
        engine::Log::CurrentException("Settling a duel");
        Report::SettlementFailed(failure.what());
    }
    MatchInterruptions::onNotice(MatchInterruptions::Notice::OpponentLost, {});
    GameController::match = std::move(next);
}

/// Asks the server who has lost the duel. If nobody has yet, stores the player as its loser. If their game was closed
/// during the duel, it first gets enough time to end. Other devices that have downloaded the player's progress can't
/// know whether the duel was won, so they wait as long as the server remembers lost duels.
void AskForLoser(const Duel& duel) {
    constexpr std::int64_t longestDuel = 30 * engine::Clock::ticksPerMinute,
                           longestMemory = 30 * engine::Clock::ticksPerDay;
    const bool wasPlayedHere = duel.device == services::Device::InstallationId();
    const bool isOver = NbGameManager::GetUtcNowTicks() > duel.beganAt + (wasPlayedHere ? longestDuel : longestMemory);
    const std::string player = engine::ToJson(UserData::Instance()->PhotonUserID());
    const auto loser = std::make_shared<Database::Stored>();
    const auto enter = [=](const Database::Stored& known) -> Database::Stored {
        *loser = known;
        if (known || !isOver) return std::nullopt;
        return *loser = player;
    };
    Database::Instance().Transact("lostDuels/" + duel.id, enter, [=](const services::Answer<bool>& answer) {
        const bool isOldServer = !answer && answer.failure == services::Failure::Refused;
        if (isOldServer || (answer && *loser)) Settle(duel, answer && *loser != player);
    });
}

void AskForLosers() {
    constexpr double secondsBetween = 5;
    static double askAt = 0;
    if (engine::Time::Real() < askAt || !services::CloudApp::IsConnected() || MatchEntry::IsRunning()) return;
    if (!Matchmaking::Available() && !GameControl::Available()) return; // the player's prefs may not be loaded yet
    askAt = engine::Time::Real() + secondsBetween;
    for (const Duel& duel : Stored())
        if (duel.server == services::CloudApp::ServerName()) AskForLoser(duel);
}
const engine::PermanentSubscription asksUntilAnswered(Calendar::onSecond, &AskForLosers);

} // namespace

void UnsettledDuel::Begin(const MatchStake& stake) {
    if (GameController::match.type != MatchType::Multiplayer) return;
    const std::string id = PlayerProperties::DuelId();
    if (id.empty()) return;
    std::vector<Duel> duels = Stored();
    duels.push_back({id, services::CloudApp::ServerName(), services::Device::InstallationId(),
                     NbGameManager::GetUtcNowTicks(), stake, GameController::match});
    Store(duels);
}

void UnsettledDuel::End(MatchResult result) {
    std::vector<Duel> duels = Stored();
    const auto isThis = [](const Duel& each) { return each.match.seed == GameController::match.seed; };
    const auto duel = std::ranges::find_if(duels, isThis);
    if (duel == duels.end()) return;
    if (result == MatchResult::Lose) duel->beganAt = 0;
    else duels.erase(duel);
    Store(duels);
}
