/*
 * Builds the recordings and matches that the replay and selector tests share. Against puts a tape
 * on the opponent's side, StartEndless starts the match, and BoardOf reads a side's towers in a
 * form that can be compared between sides.
 */
#include "tests/opponents/recordings/Tapes.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/opponents/recordings/CassettePlayer.h"

using namespace TDCore;

CassetteMetadata Tapes::About(const std::string& path) {
    return {.path = path, .game_type = "PvP", .wave_reached = 10, .player_name = "Stranger"};
}

std::string Tapes::Build(int card, int node, int level, bool isBought) {
    return fmt::format("Building tower:playerinfostaticid={},node={},level={},useRsc={},showMergeEffect=False,"
                       "isUseAmo=False,remainingAmmo=0,cooldown=0",
                       card, node, level, isBought ? "True" : "False");
}

MatchDescription Tapes::Against(const Cassette& cassette, MatchDescription duel) {
    duel.opponent.driver = "GoapManager";
    CassettePlayer::SetRecording(duel.opponent, std::make_shared<Cassette>(cassette));
    return duel;
}

void Tapes::StartEndless(MatchDriver& match, MatchDescription description) {
    match.Start(std::move(description));
    // The lives are high rather than unlimited, so a match can still end if 10,000 are lost.
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 10'000;
}

Tapes::Board Tapes::BoardOf(bool isPlayer) {
    Board board;
    // Translating the other side's nodes makes a replayed board equal to the player's board from
    // which it was recorded.
    for (const UnitTower* tower : TowerManager::GetActiveTowerList(isPlayer))
        board[isPlayer ? tower->nodeID : TowerManager::NodeTranslator(tower->nodeID)] = {tower->PlayerInfoStaticId,
                                                                                         tower->level};
    return board;
}
