#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/flow/MatchStatistics.h"
#include "game/core/singletons/SceneSingleton.h"

struct Sender;

namespace TDCore {

class Unit;

enum class InGameNetworkState { Disconnected, ConnectedAndReady, Reconnecting, ConnectedAndSyncing };

/// The running match: its state, both sides' lives, how it begins and how it ends. Without a match, nothing fights.
class GameControl : public SceneSingleton<GameControl, Stepped> {
public:
    enum class GameState { Init, Playing, Paused, Over };
    enum class GameMode { PVP, Coop };

    /// A match between two players must begin its first wave within this many seconds.
    static constexpr float maxLoadTime = 30;
    /// A match that runs on a stranger's device is cancelled after this many seconds without a change in any creep's
    /// hit points. In honest matches, 39 seconds were the longest.
    static constexpr float longestStandstill = 180;

    int life = 3, aiLife = 3;
    bool capLife = false; ///< Whether sides can gain lives, up to `lifeCap`.
    int lifeCap = 3;
    /// Whether the player regenerates `lifeRegen * lifeRegenMul` lives per second. Needs `capLife`.
    bool regenLife = false;
    float lifeRegen = 0, lifeRegenMul = 1;
    int perkRscGainOnWin = 0;
    /// For balancing cards. If true, the damage of a tower's other forms is counted separately, under its card's id
    /// plus an offset.
    bool RecordAltVersionsInTests = false;
    static constexpr int AltKeyOffset = 1000, SuperSaiyanOffset = 2000, SuperSaiyan2Offset = 3000;

    GameMode gameMode = GameMode::PVP;
    GameState gameState = GameState::Init;
    InGameNetworkState inGameNetworkState = InGameNetworkState::Disconnected;
    MatchResult result = MatchResult::None;
    bool hasSurrendered = false, opponentSurrendered = false;

    float totalGameTime = 0; ///< In seconds, including the intro but no pauses.
    int waveIdx = -1;        ///< Starts at 0; -1 before the first wave.
    float timeSinceWaveStart = 0;
    float playTime = 0; ///< Seconds since the first wave began.
    MatchStatistics statistics;

    // Without a match, these return false.
    /// Returns whether boards and waves are set up. The match starts later, with the first wave.
    static bool IsReady() { return Available() && Instance()->isReady; }
    static bool HasGameStarted() { return Available() && Instance()->gameState != GameState::Init; }
    static bool IsGamePlaying() { return Is(GameState::Playing); }
    static bool IsGamePaused() { return Is(GameState::Paused); }
    static bool IsGameOver() { return Is(GameState::Over); }
    static bool HasPlayerWon() { return Available() && Instance()->result == MatchResult::Win; }
    static bool IsPVPMode() { return Available() && Instance()->gameMode == GameMode::PVP; }
    static bool IsCoopMode() { return Available() && Instance()->gameMode == GameMode::Coop; }

    /// Sets up the match's managers. Called once both sides are there.
    void Init();
    /// Called when the first wave begins.
    static void StartGame();
    /// Ends the match, unless a tutorial prevents it. The player wins a duel if they have lives left, and always loses
    /// a co-op match.
    static void EndGame();
    static void EndGame(MatchResult result);
    /// Called when the other player never joined, stalls the match or cheats, or when a deck is invalid. The match ends
    /// as a draw. If the other player is a stranger, it is cancelled instead, and the player gets a new match with a
    /// bot.
    static void EndGameDueToDisconnect();
    static void Surrender();

    int Life(bool isPlayer) const { return isPlayer ? life : aiLife; }
    static int GetLife(bool isPlayer) { return Available() ? Instance()->Life(isPlayer) : 0; }
    /// Sets a side's lives to the number that the master reports.
    void SyncLife(int lives, bool isPlayer);
    static void GainLife(int value, bool isPlayer);
    /// Takes lives from a side on both devices, if this device is the master. Calls `EndGame` if none are left.
    static void LostLife(int value, bool isPlayer);
    static void ModifyLifeCap(int value, bool isPlayer);

    /// Tells the player why their action had no effect.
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
    /// Returns whether a stranger's device runs the match. It may cheat, or leave the match hanging.
    static bool IsRunByStranger();
    /// Returns whether the side had creeps close enough to its exit to take a life, or this player has just been away.
    bool IsLifeLossPlausible(bool isPlayer) const;

    bool isReady = false;
    /// Seconds since any creep's hit points last changed in a match between two players.
    float standstill = 0;
    float creepsHealth = 0; ///< The sum of all creeps' hit points when last checked.
    /// Seconds since the game was last in the background or disconnected.
    float timeSinceAway = std::numeric_limits<float>::infinity();
    float lifeRegenCached = 0;
};

} // namespace TDCore
