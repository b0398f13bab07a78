#pragma once

/// What the player does in the menu, as far as a lesson can wait for it. Scripts hold the numbers.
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

/// The moments at which a lesson may begin.
enum class TriggerTiming {
    Startup,
    StandardMenu, ///< The menu is open, and a won chest has been seen.
    PostBattle,   ///< The same after a match.
    TicketEarned,
    SpecificCardEarned, ///< A reward popup with that card has closed.
    DetermineReward,
    ChestOpened, ///< Its contents are about to be drawn.
    StartMatchmaking,
    FollowUp,      ///< A section of the same lesson has just ended.
    StandardMenuUI ///< The menu is made, and not yet drawn.
};
