#pragma once

#include "game/liveops/ChurnTracker.h"
#include "game/persistence/record/PublicProfile.h"
#include "game/persistence/record/SpecialEventRecords.h"
#include "game/persistence/record/TutorialProgress.h"
#include "game/persistence/record/UserRecords.h"

#include <cstdint>

/// One slot of the path of rewarded ads.
struct CinemaEntry {
    std::string Type;
    std::string Id;
    int Amount = 0;
    bool Claimed = false, Unlocked = false;
    int PathUid = 0, PathIndex = 0;
    void Describe(engine::Fields& f);
};

/// All that the game keeps about the player besides the cards and the other files of their own. Times are UTC ticks.
///
/// A field that is missing in a file keeps the value given here; `ForNewPlayer` says what a new player has.
struct UserDataInfo {
    static constexpr int arenaSlots = 20;
    static constexpr int emoteSlots = 8;
    static constexpr int noEmote = -1;
    static constexpr int coopPlays = 5, coopPlaysWithPremium = 10; ///< Until they are refilled.

    // Who the player is.
    std::string nickname;
    std::string firebaseUniqueId; ///< Of the cloud account; empty without one.
    bool paidForNameChange = false;
    std::string countryIcon;
    std::string photonId; ///< How other players reach this one. Made when it is first needed, and kept for good.

    // Matches.
    int arena = 0;
    int winCount = 0;
    int winStreak = 0;
    int dailyWinCount = 0;
    int coopModeCount = 0;
    int maxCoopMode = 0;
    std::string lastCoopModeTicks;
    int goalTarget = 0;
    std::int64_t dailyWinTimestampTicks = 0;
    int lossCount = 0;
    int easyMatchupsRemaining = 0;

    int currentChest = 0;
    int totalChests = 0;
    int currentDailyQuestSet = 0;
    int currentWeeklyQuestSet = 0;
    int cpuGKLevel = 0;

    int freemiumCurrency = 0; ///< Coins.
    int premiumCurrency = 0;  ///< Gems.
    int experiencePoints = 0;
    std::vector<int> arenaTrophies; ///< Trophies held in each arena; the player's trophies are their sum.
    std::vector<int> trophyRewardsProgress;

    std::map<int, UserSpecialEventsData> userSpecialEventsData;
    std::map<std::string, int> userSpecialEventsHistory;
    float upgradeModifier = 0;
    int eventTickets = 0;

    // The shop.
    std::vector<std::string> purchasedIapItems;
    std::vector<std::string> offeredIapItems;
    std::vector<std::string> offeredIapCollectionItems;
    std::vector<std::string> purchasedUniqueIapIds;

    // Tutorials, in the form that `tutorialProgress` took over.
    int tut1Complete = 0, tut2Complete = 0, tut3Complete = 0, coopTutComplete = 0;
    int skipUpgradeTut = 0, skipQuestTut = 0;

    // The season's pass.
    std::vector<int> battlePassFreeProgress;
    std::vector<int> battlePassPremiumProgress;
    bool isVip = false;
    int lastRolloverFinished = 0;
    int currentBattlePassSeason = 0;
    int battlePassPoints = 0;
    int battlePassPointsToday = 0;
    std::int64_t battlePassDayTimestampTicks = 0;

    int discordGrantClaimed = 0, redditGrantClaimed = 0, whatsappGrantClaimed = 0, tiktokGrantClaimed = 0;

    std::map<int, int> TrophySeasonRecords = {{-1, -1}}; ///< Most trophies by season; -1 stands for none.
    UserRecords userRecords;
    std::int64_t boostTimeStampTicks = 0;
    int boostCount = 0;
    std::int64_t exchangeTimeStampTicks = 0;
    int exchangeCount = 0;
    TutorialProgress tutorialProgress;

    std::vector<int> unlockedEmotes;
    std::vector<int> currentEmotes;
    std::vector<int> unlockedAvatars;
    int currentAvatar = 0;

    std::vector<std::string> redeemedPromoCode;
    std::vector<int> dailyCheckInProgress;
    std::int64_t lastDailyCheckInTicks = 0;
    std::int64_t lastGameOpenInTicks = 0;
    float versionPlayed = 0;
    std::map<std::string, int> eventPoints;
    std::map<std::string, std::vector<int>> pointEventProgress;

    // Device and connection.
    std::string regionPref;
    std::string lastConnectedRegion;
    bool powerSavingEnabled = false;

    // Friends.
    std::vector<std::string> friendPhotonIDs;
    std::vector<std::string> outgoingFriendRequests;
    std::map<std::string, PublicProfile> outgoingBotFriendRequestPhotonIdToPp;
    ChurnTracker churnTracker;
    std::string referer;
    std::vector<std::string> claimedReferrals;

    std::int64_t lastDailySpinTicks = 0;
    bool manuallySetPowersave = false;
    std::vector<int> unlockedPerks;
    std::map<int, int> selectedPerks; ///< The older form of the next one.
    std::vector<int> selectedPerksNew;

    // Rewarded ads.
    std::vector<CinemaEntry> cinemaEntries;
    int currentCinemaUid = 0, currentCinemaIndex = 0, currentCinemaTheme = 0, cinemaPathsRemaining = 0;
    std::int64_t lastCinemaReset = 0, nextCinemaReset = 0;
    bool isFirstCinema = true, hasSeenCinema = false;

    // What the collection looked like when it was last saved; see `AuditUtils`.
    int firstPlayerCardCount = 0;
    int previousInventoryHash = 0;
    std::vector<int> previousCardCounts;
    std::vector<int> previousCardLevels;
    std::vector<int> previouslyUnlockedCards;

    int chestUnlocksToday = 0;
    std::int64_t nextDailyChestResetTicks = 0;
    bool saveBugEventSent = false;

    static UserDataInfo ForNewPlayer();

    /// The names and their order are those of the file.
    void Describe(engine::Fields& f);
    /// Makes any record that was read safe to play with: lists have the length that the game relies on, counts aren't
    /// negative. What it has to change is logged.
    void Repair();

    int TotalTrophies() const;
};
