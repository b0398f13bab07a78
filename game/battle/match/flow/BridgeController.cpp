/*
 * Turns `GameController::match` into a running match. `OnCreate` settles the description, locks
 * the matchups, runs the reset and seeds the random numbers, all before `OnStart` checks the decks
 * and buys the perks of their cards. From then on, `OnFixedUpdate` polls for the other side, and
 * hands over to `GameControl::Init` when it is there.
 */
#include "game/battle/match/flow/BridgeController.h"

#include "game/battle/fight/MatchRandom.h"
#include "game/battle/fight/MatchReset.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/opponents/recordings/Cassette.h"

namespace TDCore {

static const engine::Registered<BridgeController> registeredBridgeController;

void BridgeController::OnCreate() {
    if (GameController::match.type == MatchType::None) GameController::match = testMatch;
    GameController::MatchupsLocked = true;
    MatchReset::Run();
    const auto& recording = GameController::match.opponent.recording;
    MatchRandom::Seed(GameController::match.seed,
                      recording ? std::optional<std::uint64_t>(recording->metadata.recording_time) : std::nullopt);
}

void BridgeController::OnDestroy() { GameController::MatchupsLocked = false; }

void BridgeController::OnStart() {
    if (!SetTowers(true) || !SetTowers(false)) GameControl::EndGameDueToDisconnect();
}

// Checks and applies in one pass: if a card is refused, the cards before it already have their
// perks.
bool BridgeController::SetTowers(bool isPlayer) {
    const MatchSide& side = GameController::match.Side(isPlayer);
    if (std::ssize(side.deck) != MatchSide::deckSize) {
        engine::Log::Warning("A deck of {} cards can't be played", side.deck.size());
        return false;
    }
    for (const MatchCard& card : side.deck) {
        const UnitTower* tower = Tower_DB::GetByPlayerInfoStaticID(card.id);
        // With the ids 7, 3, 7, the lookup can find only one of the two 7s, so the other one
        // exposes the repetition. `card` must stay a reference, because the address of a copy
        // would never match.
        const bool isRepeated = side.FindCard(card.id) != &card;
        if (tower == nullptr || isRepeated) {
            engine::Log::Warning("issue with card: {} : {}", card.id, tower != nullptr ? tower->unitName : "");
            return false;
        }
        SetTowerCardLevel(tower->prefabID, card.level, isPlayer);
    }
    return true;
}

// Levels add up: level 3 buys the lists at the indices 0, 1 and 2. A level beyond the last list
// buys them all, and level 0 buys none.
void BridgeController::SetTowerCardLevel(int prefabID, int level, bool isPlayer) {
    const auto& byLevel = Tower_DB::PerksOf(prefabID).cardLevels;
    for (int i = 0; i < std::min<int>(level, std::ssize(byLevel)); ++i)
        PerkManager::PurchasePerkList(byLevel[i], 0, isPlayer, false);
}

bool BridgeController::IsOpponentThere() const {
    if (GameController::IsMultiplayerGame())
        return GameControl::Instance()->inGameNetworkState == InGameNetworkState::ConnectedAndReady;
    // Don't start a paused match: the player may have forfeited it, and be about to leave.
    return GameController::IsTutorialGame() ||
           (waited > GameController::match.startDelay && !GameControl::IsGamePaused());
}

void BridgeController::OnFixedUpdate() {
    waited += engine::Time::Delta();
    if (!IsOpponentThere()) return;
    // Disabled before `Init`, so that the polling ends and the match isn't started again in the
    // next update.
    SetEnabled(false);
    GameControl::Instance()->Init();
}

void BridgeController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("testMatch", testMatch);
}

} // namespace TDCore
