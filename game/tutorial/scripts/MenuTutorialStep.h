#pragma once

/// What a lesson in the menu can wait for.
enum class MenuTutorialStep {
    UsernameSet,
    ChestSelected,
    ChestOpened,
    RosterClicked,
    CardSelected,
    CardUpgraded,
    EventsClicked,
    TicketEarned,
    DraftMessage1,
    DraftMessage2,
    DraftTutorialEnd,
    ChestSlotSelected,
    UnlockStarted,
    UnlockReady,
    StartUpgradeSection,
    StartQuestSection,
    QuestWindowOpened,
    QuestRedeemed,
    StartChestSection,
    StartBattleSection,
    PvpButtonClicked,
    GameStarted,
    SpecificPlayerEarned,
    RosterSwapStarted,
    RosterSwapFinished,
    GameFinished,
    PopupClosed,
    SceneLoaded,
    Automatic,
    Tap,
    CoopTutorialStarted,
    GameWon,
    GameLost,
    None,
    ArenaRoadOpened,
    ArenaRewardClaimed,
    PVPFinished,
    HomeClicked,
    CardUpgradeFinished,
    ShopClicked,
    ChestWindowOpened,
    CoopFinished,
    CoopButtonClicked,
    CoopChestClicked,
    CoopChestOpened,
    DailyDealClaimed
};

/// The moments at which a lesson can start.
enum class TriggerTiming {
    Startup,
    StandardMenu, ///< The menu is open, and the player has seen any chest that they won.
    PostBattle,   ///< Like `StandardMenu`, but after a match.
    TicketEarned,
    SpecificCardEarned, ///< A reward popup with a certain card has closed.
    DetermineReward,
    ChestOpened, ///< The chest's cards are about to be drawn.
    StartMatchmaking,
    FollowUp,      ///< A section of the same lesson has just ended.
    StandardMenuUI ///< The menu has been created, but not drawn yet.
};
