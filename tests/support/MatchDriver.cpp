#include "tests/support/MatchDriver.h"

#include "game/battle/match/GameControl.h"
#include "game/core/bundles/AssetManager.h"

using TDCore::GameControl;

MatchDriver::MatchDriver() : MatchDriver({.frameSeconds = engine::Time::FixedStep()}) {}

MatchDriver::MatchDriver(GameDriver::Settings settings) : game(std::move(settings)) {
    for (const char* bundle : {"data", "databases"}) AssetManager::LoadAssetBundle(bundle);
}

std::vector<MatchCard> MatchDriver::Deck(std::initializer_list<int> cardIds, int level) {
    std::vector<MatchCard> deck;
    for (const int id : cardIds) deck.push_back({.id = id, .level = level});
    return deck;
}

MatchDescription MatchDriver::Duel(std::uint32_t seed) {
    MatchDescription duel{.type = MatchType::New, .seed = seed};
    duel.player.deck = duel.opponent.deck = Deck({0, 1, 2, 3, 5});
    duel.player.name = "Player";
    duel.opponent.name = "Opponent";
    return duel;
}

void MatchDriver::Start(MatchDescription description, Seen seen) {
    GameController::Play(std::move(description),
                         seen == Seen::Yes ? GameController::matchScene : GameController::unseenMatchScene);
    game.Frames();
    game.WaitUntil([] { return GameControl::IsReady() || GameControl::IsGameOver(); }, 2 * GameControl::maxLoadTime,
                   "the boards");
}

void MatchDriver::PlayIntro() { game.WaitUntil(GameControl::HasGameStarted, 30, "the first wave"); }

MatchResult MatchDriver::PlayToEnd(double atMostSeconds) {
    const double end = engine::Time::Now() + atMostSeconds;
    while (!GameControl::IsGameOver() && engine::Time::Now() < end) game.Frames();
    return GameControl::instance->result;
}
