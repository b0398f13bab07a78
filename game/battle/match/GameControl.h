#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class Unit;

/// The running match: its state and its mode. Without one nothing fights.
class GameControl : public engine::Component {
public:
    enum class GameState { Init, Playing, Paused, Over };
    enum class GameMode { PVP, Coop };

    GameMode gameMode = GameMode::PVP;
    GameState gameState = GameState::Init;
    int life = 10, aiLife = 10;
    int Life(bool isPlayer) const { return isPlayer ? life : aiLife; }
    // Damage that each side dealt to creeps.
    float totalPlayerDamage = 0, totalAiDamage = 0;

    static engine::Ref<GameControl> instance;

    // All false without a match.
    static bool HasGameStarted() { return instance && instance->gameState != GameState::Init; }
    static bool IsGamePlaying() { return Is(GameState::Playing); }
    static bool IsGamePaused() { return Is(GameState::Paused); }
    static bool IsGameOver() { return Is(GameState::Over); }
    static bool IsPVPMode() { return instance && instance->gameMode == GameMode::PVP; }
    static bool IsCoopMode() { return instance && instance->gameMode == GameMode::Coop; }
    static void StartGame();

    static void AddTotalDamage(bool isPlayer, float damage);
    /// For the damage meter: what the towers of one card dealt.
    static void AddUnitTowerDamage(const Unit& source, float damage, bool isPlayer);
    static void AddUnitTowerDamage(int cardId, float damage, bool isPlayer);

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    static bool Is(GameState state) { return instance && instance->gameState == state; }
};

} // namespace TDCore
