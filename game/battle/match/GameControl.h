#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/flow/MatchStatistics.h"
#include "game/core/singletons/SceneSingleton.h"

struct Sender;

namespace TDCore {

class Unit;

enum class InGameNetworkState { Disconnected, ConnectedAndReady, Reconnecting, ConnectedAndSyncing };

/// The running match: its state, both sides' lives, the order in which it begins and how it ends. Without one nothing
/// fights.
class GameControl : public SceneSingleton<GameControl, Stepped> {
public:
    enum class GameState { Init, Playing, Paused, Over };
    enum class GameMode { PVP, Coop };

    static constexpr float maxLoadTime = 30;        ///< Seconds for the first wave of a match of two players to begin.
    static constexpr float longestStandstill = 180; ///< In honest matches a creep was hit or came after 39 at most.

    int life = 3, aiLife = 3;
    bool capLife = false; ///< Only then can lives be gained, up to `lifeCap`.
    int lifeCap = 3;
    bool regenLife = false; ///< The player's lives grow back, by `lifeRegen` times `lifeRegenMul` a second.
    float lifeRegen = 0, lifeRegenMul = 1;
    int perkRscGainOnWin = 0;
    /// For who balances cards: the damage of a tower's other forms is counted apart, under its card's id plus these.
    bool RecordAltVersionsInTests = false;
    static constexpr int AltKeyOffset = 1000, SuperSaiyanOffset = 2000, SuperSaiyan2Offset = 3000;

    GameMode gameMode = GameMode::PVP;
    GameState gameState = GameState::Init;
    InGameNetworkState inGameNetworkState = InGameNetworkState::Disconnected;
    MatchResult result = MatchResult::None;
    bool hasSurrendered = false, opponentSurrendered = false;

    float totalGameTime = 0; ///< Seconds without pauses, the intro included.
    int waveIdx = -1;        ///< From 0; -1 before the first.
    float timeSinceWaveStart = 0;
    float playTime = 0; ///< Since the first wave.
    MatchStatistics statistics;

    // All false without a match.
    /// Boards and waves are set up. The match starts later, with the first wave.
    static bool IsReady() { return Available() && Instance()->isReady; }
    static bool HasGameStarted() { return Available() && Instance()->gameState != GameState::Init; }
    static bool IsGamePlaying() { return Is(GameState::Playing); }
    static bool IsGamePaused() { return Is(GameState::Paused); }
    static bool IsGameOver() { return Is(GameState::Over); }
    static bool HasPlayerWon() { return Available() && Instance()->result == MatchResult::Win; }
    static bool IsPVPMode() { return Available() && Instance()->gameMode == GameMode::PVP; }
    static bool IsCoopMode() { return Available() && Instance()->gameMode == GameMode::Coop; }

    /// Sets up the match's managers, once both sides are there.
    void Init();
    /// The first wave has begun.
    static void StartGame();
    /// Ends the match as the lives say: a duel is won by who has any left, and a co-op match is always lost.
    static void EndGame();
    static void EndGame(MatchResult result);
    /// The opponent never came, never began, brought no deck that can be played, or doesn't play fair. That is a draw;
    /// but in a stranger's place a bot plays another match, and this one has never been.
    static void EndGameDueToDisconnect();
    static void Surrender();

    int Life(bool isPlayer) const { return isPlayer ? life : aiLife; }
    static int GetLife(bool isPlayer) { return Available() ? Instance()->Life(isPlayer) : 0; }
    /// What the master says that a side has.
    void SyncLife(int lives, bool isPlayer);
    static void GainLife(int value, bool isPlayer);
    /// The master decides it, for both devices. The last one ends the match.
    static void LostLife(int value, bool isPlayer);
    static void ModifyLifeCap(int value, bool isPlayer);

    /// Tells the player why nothing has happened.
    static void InvalidAction(const std::string& message);

    static void AddTotalDamage(bool isPlayer, float damage);
    static void AddUnitTowerDamage(const Unit& source, float damage, bool isPlayer);
    static void AddUnitTowerDamage(int cardId, float damage, bool isPlayer);

    GameControl() : SceneSingleton(StepOrder::Drivers) {}
    void OnCreate() override;
    void OnStep() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    static bool Is(GameState state) { return Available() && Instance()->gameState == state; }
    struct Calls;
    static void OnLostLife(const Sender& sender, int value, bool sendersSide);
    static void OnSurrendered(const Sender& sender, int lives, bool sendersSide);
    static void OnEndGameStats(const std::vector<int>& mastersCards, const std::vector<float>& mastersDamages,
                               const std::vector<int>& guestsCards, const std::vector<float>& guestsDamages);
    void Settle();
    void SetLife(bool isPlayer, int newLife);
    void RegenerateLife();
    void InstantiatePerks(bool isPlayer);
    void OnNewWave(int waveNumber);

    void DetectStandstill();
    /// The other device runs the match, and its player may not care how it goes.
    static bool IsRunByStranger();
    /// The player has seen a creep near that side's end, or has been away.
    bool IsLifeLossPlausible(bool isPlayer) const;

    bool isReady = false;
    /// Seconds in which no creep's health has changed in a match of two players, but for those when he was away.
    float standstill = 0;
    float creepsHealth = 0;                                       ///< Of all together, a step ago.
    float timeSinceAway = std::numeric_limits<float>::infinity(); ///< By window or connection.
    float lifeRegenCached = 0;
};

} // namespace TDCore
