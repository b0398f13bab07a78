#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "game/opponents/rating/EloConfig.h"
#include "game/persistence/prefs/Pref.h"

#include <span>

class ContentBundle;

namespace DynamicDifficulty {

/// A game with a known difficulty. `Deck` identifies it.
struct EloGame {
    std::string Deck;
    float AvgWinRate = 0, Elo = 0;
    std::string GameType;
};

/// A pref that logs every change.
template <class T> struct LoggedPref : Pref<T> {
    std::string_view text;

    void operator=(const T& value) const {
        Pref<T>::operator=(value);
        engine::Log::Info("{}{}", text, value);
    }
};

/// Stores the player's rating, and picks the next game from a pool of rated ones. Derived classes can load such a pool.
///
/// After a game and before the next pick, call `UpdatePlayerElo` and `UpdateGameResult`, and set `LastGameWon` and
/// `IsLastGameDailyChallenge`.
class BaseDynamicDifficultyController : public engine::Component {
public:
    /// The number of results that are remembered, and of recent decks that are avoided.
    static constexpr std::size_t remembered = 20;

    static constexpr Pref<float> lastPlayedGameElo{"lastPlayedGameElo"};
    static constexpr Pref<int> tutorialGamePlayed{"tutorialGamePlayed"};
    static constexpr Pref<int> EloGamesWins{"EloGamesPlayedOneCardWins"};
    static constexpr LoggedPref<int> EloGamesPlayed{{"EloGamesPlayed"}, "[DDA] EloGamesPlayed "};
    static constexpr LoggedPref<bool> LastGameWon{{"LastGameWon"}, "[StockExhaustion] last game state, won? "};
    static constexpr LoggedPref<bool> IsLastGameDailyChallenge{{"isLastGameDCForEvent"},
                                                               "[StockExhaustion] last dc game is "};
    static constexpr Pref<GamePhase> LastDealCategory{"LastDealCategory"};

    static float PlayerElo();
    static void SetPlayerElo(float elo);
    inline static engine::Event<float /*newElo*/> OnPlayerEloUpdate;

    /// Returns a game from the pool, or nullptr.
    static const EloGame* GetEloGame(std::span<const EloGame> deckPool);
    static const EloGame* GetEloGameWithoutProgress(std::span<const EloGame> deckPool,
                                                    const std::optional<OnBoardingGameMode>& currentOnboardingPhase);

    static void UpdateGameResult(bool won);
    static void UpdatePlayerElo(bool won, float scale);
    /// Returns the player's rating after a win or loss, without storing it.
    static float GetModifiedElo(bool won, float scale);
    static float GetPlayerWinRate();

    // Experiments.
    static bool EnableDDA();
    static bool ShowEloBar();
    static bool EnableEloVisualsNoEloLossPopup();
    /// Returns whether the experiments above show the rating. Once the content is loaded, the result is cached until
    /// `RefreshEloVisualsCache`.
    static bool EnableELOVisuals();
    static void SetEnableELOVisuals(bool shown) { cachedEloVisuals = shown; }
    static void RefreshEloVisualsCache() { cachedEloVisuals.reset(); }

    void OnCreate() override;
    void OnStart() override { OnPlayerEloUpdate(PlayerElo()); }

protected:
    virtual void LoadDataFromResources() = 0;
    /// Returns whether it succeeded. In that case it isn't called again.
    virtual bool LoadDataFromRemote(const ContentBundle& dataBundle) = 0;

private:
    void OnBundleLoaded();

    bool eloLoadedFromBundle = false;
    inline static std::optional<bool> cachedEloVisuals;
};

} // namespace DynamicDifficulty
