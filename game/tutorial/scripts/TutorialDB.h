#pragma once

#include "game/core/texts/LocText.h"
#include "game/tutorial/scripts/MenuTutorialStep.h"
#include "game/tutorial/scripts/ScriptParams.h"

#include <memory>

/// The script of a lesson in the menu: steps that define when they may start, what they show and what ends them. The
/// build creates these scripts from content/tutorial/lessons.toml.
struct TutorialDB {
    enum class TriggerCondition {
        FirstLaunch,
        None,
        CanUpgrade,
        NeverUpgraded,
        TutorialQuestComplete,
        NoQuestsRedeemed,
        BlockTutorial,
        SpecificPlayerLocked,
        ArenaRange,
        CassetteQueueEmpty,
        TrophyRange,
        Wins,
        SpecificPlayerRoster,
        HasChests,
        ChestInSlot,
        CanClaimArenaReward,
        PlayerUpgradable,
        TutorialProgress,
        NoArenaRewardClaimed,
        CanClaimDailyCheckIn,
        SpecificQuestComplete,
        PlayerIsLevel,
        CoinRange
    };
    enum class TutorialEventType {
        None,
        SkipMainMenu,
        RunTutorialAsset,
        AlertDDOL,
        SetUsername,
        HighlightPVP,
        DisplayMessage,
        FlagTutorialDDOL,
        HighlightQuickMatch,
        ForceGame,
        GrantGameWinChest,
        HighlightChestSlot,
        HighlightTrophyRoad,
        DisplayPopup,
        HighlightChestWindow,
        SendTrackingEvent,
        WaitForUnlock,
        UnlockStartedEvent,
        UnlockReadyEvent,
        BonusCardsInChest,
        HighlightRoster,
        HighlightCard,
        ScrollToCard,
        HighlightUpgradeButton,
        HighlightQuestWindow,
        HighlightQuest,
        AddCustomQuest,
        CloseArenaRoad,
        HighlightEvents,
        CustomHighlight,
        ClearUIHighlight,
        OverrideGameWinChest,
        HighlightSelectButton,
        HighlightSwapArea,
        RunCoopTutorialAsset,
        SkipTutorials,
        BoostCardChance,
        EndBoostCard,
        QueueCassette,
        QueueOpponent,
        Rate,
        ShowSale,
        SetPlayerPref,
        CloseWindow,
        HighlightArenaRoad,
        HighlightArenaReward,
        SetMinTrophies,
        ClosePopups,
        OverrideEconomyGrant,
        OverrideTrophyLoss,
        CloseBattlePass,
        ShowTab,
        HighlightTab,
        ControlUIElements,
        SetTutorialBar,
        PostTutorialPopup,
        OverrideMenuCanvasContent,
        FlagAsVisual,
        DailyCheckIn,
        ClearTutorialUI,
        HighlightShop,
        ScrollShop,
        HighlightShopChest,
        OverrideChestPrice,
        ClearChestPriceOverride,
        HighlightMainMenuSlot,
        HighlightCoop,
        SetCoopTickets,
        HighlightCoopChest,
        GrantGems,
        OverrideDailyDeal,
        HighlightDailyDeal
    };
    /// When a queued dialog's match starts: through the quick-match popup, when the menu opens, or when the player taps
    /// the button of its mode.
    enum class TutorialAssetTiming { Default, OnMenu, OnButton };
    enum class VariableType { Int, Float, String };

    struct TutorialTriggerTiming {
        TriggerTiming timing{};
        ScriptParams timingParams;

        bool Matches(const ScriptParams& raised, const std::string& myID) const;
        void Describe(engine::Fields& f);
    };

    struct TutorialTriggerCondition {
        TriggerCondition condition = TriggerCondition::None;
        ScriptParams conditionParams;
        int specificFailStep = 0;

        /// Returns whether the condition is met, or true if its parameters are missing.
        bool Holds() const;
        void Describe(engine::Fields& f);
    };

    struct TutorialEvent {
        TutorialEventType eventType{};
        ScriptParams eventParams;
        float eventDelay = 0;
        MenuTutorialStep requiredAction = MenuTutorialStep::Automatic; ///< `Automatic` for the start of the step.
        int requiredActionCount = 0;
        bool triggersCallbacks = false; ///< If true, first runs the clean-up of the step's earlier events.
        bool repeatable = false;
        std::string eventTag; ///< Not stored: the lesson's name, followed by the indices of the step and the event.

        /// Returns the parameter in this slot, in the player's language if there is a translation.
        LocText Text(int slot) const;
        void Describe(engine::Fields& f);
    };

    struct TutorialStep {
        std::string SectionHeader; ///< For authors only.
        bool VisualStep = false;   ///< If true, the step shows something.
        MenuTutorialStep continueAction{}, cancelAction = MenuTutorialStep::None;
        float continueDelay = 0, tapDelay = 0;
        std::vector<TutorialTriggerCondition> triggerConditions;
        /// The step at which the lesson continues if a condition fails, or 0 to wait until all are met. A condition's
        /// `specificFailStep` takes precedence.
        int conditionFailStep = 0;
        std::vector<TutorialTriggerTiming> triggerTimings;
        std::vector<TutorialEvent> tutorialEvents;
        /// If true, the lesson stops after this step, until the next step's timing occurs.
        bool EndTutorialSection = false;
        bool TutorialCheckpoint = false; ///< If true, a later interruption makes the lesson start again here.

        bool TimingValid(TriggerTiming timing, const ScriptParams& raised, const std::string& myID) const;
        bool ConditionsValid(int& failStep) const;
        void Describe(engine::Fields& f);
    };

    std::string name; ///< The name of the asset.
    int initialElement = 0;
    std::string TutorialID; ///< The key under which the player's progress is stored.
    bool SkipIfDataResets = false;
    std::vector<TutorialStep> tutorialSteps;

    int StepCount() const { return static_cast<int>(tutorialSteps.size()); }

    /// Throws an exception if the script can't be read.
    static TutorialDB Read(const std::string& name, const std::string& json);
    /// Returns the lessons in the player's list, in its order. Missing and invalid ones are left out.
    static std::vector<std::shared_ptr<const TutorialDB>> LoadAll();
    void Describe(engine::Fields& f);
};

/// Returns the translation for this tag or, if there is none, the script's own text.
LocText ScriptText(const std::string& tag, const std::string& builtIn);
