#pragma once

#include "game/core/texts/LocText.h"
#include "game/tutorial/scripts/ScriptParams.h"

#include <optional>

/// Who says a line.
enum class Characters {
    FireBoy, ///< Master Orrin.
    IceGirl, ///< His apprentice.
    Banner,
    Blank, ///< Nobody: the line only has events.
    TextArea
};

/// The script of a tutorial match: lines that are spoken one after another, each with its effects on the match and the
/// action that ends it. The build creates it from content/tutorial/dialogs.toml.
struct DialogDB {
    static constexpr const char *mainTutorial = "DialogMain", *coopTutorial = "DialogCoop",
                                *testTutorial = "DialogTest";

    enum class ContinueAction {
        Tap,
        BuildTower,
        Automatic,
        MergeTower,
        HeartLost,
        UpgradedTower,
        CreepKilled,
        AIHeartLost,
        GameOver
    };
    enum class GoalType {
        None,
        CreepKills,
        TowersBuilt,
        MergesCompleted,
        HammersSpent,
        HeartsLost,
        HeartsTaken,
        HammersGained
    };
    enum class TutorialEventType {
        None,
        GrantTowers,
        EnableBuild,
        HammerHighlight,
        ResumeGame,
        PauseGame,
        SpawnWave,
        ClearCreeps,
        QueueBuild,
        QueueMerge,
        PlayCassette,
        DisableBuild,
        EnableMerge,
        DisableMerge,
        EnablePerks,
        DisablePerks,
        DisableOpponent,
        SetHammers,
        ClearTowers,
        HeartHighlight,
        SetHearts,
        EnableOpponent,
        TransferCreep,
        EndGame,
        StartGame,
        PreventGameEnd,
        AllowGameEnd,
        SendTrackingEvent,
        PlayMusic,
        FlagTutorialStep,
        SkipButtonStatus,
        AllowLineSkipping,
        PerkHighlight,
        BuildTower,
        MergeTower,
        PurchaseUpgrade,
        DeleteTower,
        OpponentNickname,
        DisablePingGraphs,
        SetCardInventory,
        HighlightDamageZone,
        SetGoal,
        HandOnBuildIndependent,
        ShowBuildTips,
        ShowMergeTips,
        HideBuildTips,
        HideMergeTips,
        OverridePostgameUI
    };

    struct TutorialEvent {
        TutorialEventType eventType{};
        ScriptParams eventParams;
        float eventDelay = 0;
        ContinueAction requiredAction = ContinueAction::Automatic;
        int requiredActionCount = 0;

        bool BeginsWithItsLine() const {
            return requiredAction == ContinueAction::Tap || requiredAction == ContinueAction::Automatic;
        }
        void Describe(engine::Fields& f);
    };

    struct CharacterDialog {
        Characters character{};
        std::string dialog; ///< Used if there is no translation.
        float dialogDelay = 0;
        ContinueAction continueAction{};
        int actionCount = 0;
        float continueDelay = 0;
        float fallbackTime = 0; ///< If above 0, the line ends after this many seconds at the latest.
        std::vector<TutorialEvent> tutorialEvents;

        void Describe(engine::Fields& f);
    };

    std::string name; ///< The name of the asset.
    int initialElement = 0;
    bool showDevSkip = false;
    std::string DialogID; ///< The key under which the player's record stores that the dialog is done.
    std::vector<CharacterDialog> characterDialog;

    std::string TagOf(int line) const { return name + std::to_string(line); }
    LocText TextOf(int line) const;

    /// Throws an exception if the script can't be read.
    static DialogDB Read(const std::string& name, const std::string& json);
    /// Returns nothing if the script is missing or invalid.
    static std::optional<DialogDB> Load(const std::string& name);
    void Describe(engine::Fields& f);
};
