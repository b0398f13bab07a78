#pragma once

#include "game/core/texts/LocText.h"
#include "game/tutorial/scripts/MenuTutorialStep.h"
#include "game/tutorial/scripts/ScriptParams.h"

#include <memory>

/// The script of a lesson in the menu: steps that say when they may begin, what they show and what ends them. The
/// build makes these from content/tutorial/lessons.toml. Scripts hold the numbers of all enumerations.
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
    /// When a queued dialog's match begins: through the quick-match popup, as the menu opens, or at its button.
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

        /// One that lacks parameters holds.
        bool Holds() const;
        void Describe(engine::Fields& f);
    };

    struct TutorialEvent {
        TutorialEventType eventType{};
        ScriptParams eventParams;
        float eventDelay = 0;
        MenuTutorialStep requiredAction = MenuTutorialStep::Automatic; ///< `Automatic`: when its step begins.
        int requiredActionCount = 0;
        bool triggersCallbacks = false; ///< What earlier events have shown goes first.
        bool repeatable = false;
        std::string eventTag; ///< Not stored: the lesson's name, then the places of step and event.

        /// The parameter at this place, in the player's language where there is a translation.
        LocText Text(int slot) const;
        void Describe(engine::Fields& f);
    };

    struct TutorialStep {
        std::string SectionHeader; ///< For authors.
        bool VisualStep = false;   ///< Only one lesson at a time shows something.
        MenuTutorialStep continueAction{}, cancelAction = MenuTutorialStep::None;
        float continueDelay = 0, tapDelay = 0;
        std::vector<TutorialTriggerCondition> triggerConditions;
        int conditionFailStep = 0; ///< Where the lesson goes on when a condition fails. 0: it waits.
        std::vector<TutorialTriggerTiming> triggerTimings;
        std::vector<TutorialEvent> tutorialEvents;
        bool EndTutorialSection = false; ///< The lesson rests after it, until the next step's timing comes.
        bool TutorialCheckpoint = false; ///< A lesson that is broken off later begins again here.

        bool TimingValid(TriggerTiming timing, const ScriptParams& raised, const std::string& myID) const;
        bool ConditionsValid(int& failStep) const;
        void Describe(engine::Fields& f);
    };

    std::string name; ///< Of the asset.
    int initialElement = 0;
    std::string TutorialID; ///< Its progress is stored under this.
    bool SkipIfDataResets = false;
    std::vector<TutorialStep> tutorialSteps;

    int StepCount() const { return static_cast<int>(tutorialSteps.size()); }

    /// Throws when the text can't be read.
    static TutorialDB Read(const std::string& name, const std::string& json);
    /// Those that the player's list names, in its order, without any that is missing or broken.
    static std::vector<std::shared_ptr<const TutorialDB>> LoadAll();
    void Describe(engine::Fields& f);
};

/// A text of a script: the translation under this tag, else what the script itself says.
LocText ScriptText(const std::string& tag, const std::string& builtIn);
