/*
 * Fills in the shared match description for a tutorial battle, first the opponent's side and then
 * the plain values on the player's own.
 */
#include "game/tutorial/lessons/TutorialProfiles.h"

#include "game/battle/match/GameController.h"
#include "game/opponents/matchups/OpponentProfile.h"

void TutorialProfiles::SetTutorialProfiles(bool pvpTut, bool coopTut) {
    if (!pvpTut && !coopTut) return;
    MatchDescription& match = GameController::match;
    MatchSide& orrin = match.opponent = {};
    OpponentProfile::Instance().SetTutorialProfile(orrin);
    if (!coopTut) {
        orrin.trophies = 200;
        // The duel overwrites the player's deck too, so both sides hold equal cards.
        orrin.deck = match.player.deck = {{.id = 0}, {.id = 1}, {.id = 2}, {.id = 3}, {.id = 5}};
        return; // no driver, because only the script controls Orrin
    }
    constexpr int towersOfEach = 3;
    for (const auto& [card, level] : {std::pair(23, 2), {45, 3}, {62, 9}, {38, 2}, {15, 3}})
        orrin.deck.push_back({.id = card, .level = level, .aiLogic = towersOfEach});
    orrin.trophies = 4419;
    orrin.expLevel = OpponentProfile::CalculateExpLevel(orrin);
    orrin.critMultiplier = 8.74f;
    orrin.driver = "GoapManager";
}

void TutorialProfiles::LevelThePlayer() {
    MatchSide& player = GameController::match.player;
    player.critMultiplier = 1;
    // This changes the cards that are in the deck now, so a deck assigned later keeps its own
    // skills.
    for (MatchCard& card : player.deck) card.skill = -1;
}
