#pragma once

#include "game/core/texts/LocText.h"
#include "game/tutorial/scripts/ScriptParams.h"

#include <optional>

/// Who says a line.
enum class Characters {
    FireBoy, ///< Master Orrin.
    IceGirl, ///< His apprentice.
    Banner,
    Blank, ///< Nobody: only the line's events act.
    TextArea
};

/// The script of a tutorial match: lines that are spoken one after the other, each with what it does to the match and
/// what ends it. The build makes these from content/tutorial/dialogs.toml. Scripts hold the numbers of all
/// enumerations.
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
        std::string dialog; ///< Where there is no translation.
        float dialogDelay = 0;
        ContinueAction continueAction{};
        int actionCount = 0;
        float continueDelay = 0;
        float fallbackTime = 0; ///< Above 0, the line ends after so long whatever happens.
        std::vector<TutorialEvent> tutorialEvents;

        void Describe(engine::Fields& f);
    };

    std::string name; ///< Of the asset.
    int initialElement = 0;
    bool showDevSkip = false;
    std::string DialogID; ///< Its end is stored under this.
    std::vector<CharacterDialog> characterDialog;

    std::string TagOf(int line) const { return name + std::to_string(line); }
    LocText TextOf(int line) const;

    /// Throws when the text can't be read.
    static DialogDB Read(const std::string& name, const std::string& json);
    /// None when it is missing or broken.
    static std::optional<DialogDB> Load(const std::string& name);
    void Describe(engine::Fields& f);
};
