#pragma once

#include "game/device/ANRDetectorConfig.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// An experiment that live operations run: which published key holds this player's variant.
struct ExperimentMapping {
    std::string experiment; ///< The id, such as "A".
    std::string description;
    std::string stringname; ///< The key, by which the game asks for the experiment.
    bool onlyNewUsers = false;
    void Describe(engine::Fields& f);
};

/// A popup that live operations show once at the menu.
struct RemoteConfigPopup {
    bool isActive = false;
    std::string title, text;
    void Describe(engine::Fields& f);
};

/// Everything that live operations can tune without an update, with the values that hold until they do.
/// Read it as `NbGameManager::settings`. Published values are applied once, while the game starts.
struct RemoteSettings {
    void Describe(engine::Fields& f); ///< The published name of each setting.

    // Starting, updating, saving
    double forceUpdateVersion = 0;               ///< Older versions must update; 0 asks nobody.
    std::int64_t minimumSpace = 5 * 1024 * 1024; ///< Bytes that must be free before saves are touched.
    std::string remoteAssetBundles; ///< The catalog of content bundles; the built-in one until another is published.
    bool waitForAllBundles = true;
    std::string saveConfig;
    bool useStorageForSaves = false;
    bool cloudSaveSourceOfTruth = false;
    bool forceConnCheckSuccess = false;
    bool serverMaintenanceActive = false;
    bool requireAuthToSetReferrer = false;
    float pingCooldown = 2; ///< Seconds.
    bool netInfoDisableWebcheck = false;
    bool deviceInfoEnabled = false;
    std::string additionalExcludedDevices; ///< Separated by commas.
    ANRDetectorConfig anrDetectorConfig;
    bool saveErrorLogKillswitch = false;
    std::int64_t sanityCheck = 99; ///< Anything else means that the settings weren't applied as a whole.

    // Experiments and analytics
    std::vector<ExperimentMapping> experimentMapping;
    bool logEventsToMonitoring = true;
    std::map<std::string, float> eventSendProbability = {{"example_event", 0.1f}, {"default_is_1", 1.0f}};
    bool sendExcludedEventsToAdjust = false;
    std::vector<std::string> excludedAdjustEvents = {
        "Ad View",         "Search",      "Achievement",       "View",     "Level Complete", "Registration Complete",
        "Add to Wishlist", "Push Opened", "Add Shipping Info", "Ad Click", "Add to Cart",    "Checkout Start",
        "View Promotion",  "Join Group",  "Start Trial",       "Rating"};
    std::string listOfNetworkPartners; ///< Further networks that pay players for installing, separated by commas.
    std::vector<std::string> grantVip; ///< Attribution ids of devices that see no ads.
    std::vector<std::string> umpDebugModeDeviceIdentifiers; ///< Devices that test the consent form.

    // Ads
    std::int32_t showAdsLevel = 10;
    std::int32_t showAdsLevelBanners = -1; ///< -1 follows `showAdsLevel`.
    std::int32_t showAdsLevelIncent = 0;
    std::int32_t showAdsTimeMultiplierForIncentUsers = 3;
    std::int32_t bannerRefreshRate = 30;
    std::int32_t timeBetweenRewarded = 0;
    std::int32_t hideRewarded = 0;
    std::int32_t minRewardedVidCoins = 10;
    std::int32_t timeBetweenInterstitials = 14;
    std::string showNoAds = "false";
    bool alwaysAllowAds = false;
    std::int32_t adNetwork = 0;
    std::int32_t delayAdSdkInit = 1;
    float delayTimeForAdSDKWakeUp = 10; ///< Seconds.
    bool logSuspiciousBanner = false;
    std::int32_t maxAdRefetchDelay = 4;
    float adRevenueEventThreshold = 0.02f;
    bool useNbAds = false;
    std::int32_t xDaysAdStart = 1;
    std::int32_t xGamesAdStart = 1;
    bool delayAdsForNonOrganics = false;
    bool sendADIssueTrackingEvent = false;

    // Rating
    std::int64_t showRateDialog = 0;
    std::int32_t ratingTestEnabled = 0;
    bool checkRatingVersion = false;
    std::int32_t minAcceptableRatingForFakePopup = 4;
    std::int32_t askLaterDaysForReviewPopup = 2;
    std::string gameRatingLink;

    // Menu and notifications
    RemoteConfigPopup remotePopup;
    std::int32_t tutorialList = 0;
    bool showLunchNotifs = false;
    bool showNightNotifs = false;
    bool showEveningNotifs = false;
    std::int32_t screenSleepTime = -1; ///< -1 never sleeps, -2 follows the system.
    std::int32_t uiEffectsAB = 1;
    std::int32_t showAtt = 1;
    std::int32_t cameraTest = 1;
    std::int32_t qualitySettings = 3;

    // Shop, chests, rewards
    std::string saleTitleText = "TIER SALE";
    std::int32_t iapStarterTest = 3;
    std::int32_t iapDoubleFirst = 1;
    std::int32_t salePurchaseGraceHours = 0;
    std::int32_t nonSalePurchaseGraceHours = 0;
    float shopRareDiscoveryChance = 0.2f;
    float chestRareDiscoveryChance = 0.2f;
    std::int32_t lowCurrencyAmount = 27500;
    bool allowDailySpin = false;
    bool disableXSub = false;
    std::string exchangeSettings;
    bool featureNewCards = true;
    std::string chestSheet;
    std::string dailySheet = "A";
    bool dailyCheckInEnabled = true;
    std::int32_t dailyChestUnlocks = 4;
    bool autoOpenChests = true;
    std::string seasonData;
    std::string additionalIAPItems;
    std::string dailySaleProductId;
    std::int64_t dailySaleEndTicks = 0; ///< UTC.
    bool useUpgradeRoad = false;
    bool showRecommendedDecks = false;
    std::vector<std::int32_t> disabledPlayerStaticInfoIDs; ///< Cards that nobody gets.
    std::int32_t fireChurn = 0;
    std::int32_t firePayer = 0;
    std::int32_t fireChurnPayer = 0;
    std::int32_t churnTest = 0;

    // Leaderboards
    std::int32_t leaderboardsEnabled = 1;
    std::vector<std::string> leaderboardBotNames = {"Maplewick", "Tollo", "Brennara"};
    std::int32_t leaderboardBotMaxTrophyToMimic = 4000;
    float leaderboardBotTrophyMultiplier = 0.92f;
    std::int32_t leaderboardBotMaxTrophyLoadoutToUse = 4000;

    // Finding opponents
    std::int32_t onlineDisabled = 0;
    std::int32_t onlineRoomSize = 16;
    std::int32_t onlineLobbyZoneLocked = -1;
    std::int32_t onlinePropsEnabled = 1;
    std::int32_t maxMatchmakingPing = 90; ///< Milliseconds.
    float coopMaxSearchTimeAB = -1;
    float coopMinSearchTimeAB = 2;
    float pvpMaxSearchTimeAB = 8;
    float pvpMinSearchTimeAB = 2;
    float coopMatchSearchTimeModifier = 2.5f;
    std::int32_t trophyThresholdToIncreaseSearch = 2000;
    float searchRangeAfterThresholdModifier = 5;
    float generalTrophyRangeSearchModifier = 1.5f;
    std::int32_t winLossStreakToModifyTrophyRange = 3;
    float trophyMatchSearchTimeModifier = 4;
    bool aiDisconnectKicks = false;
    bool pauseOnDisconnect = false;

    // Opponents that the game plays
    std::int32_t difficultyTest = -1;
    float aiUpgradeGoalSlider = 0.5f;
    float aiMergeGoalSlider = 0.5f;
    std::int32_t newAiMinTrophy = 0;
    std::int32_t newAiMaxTrophy = 100000;
    bool enableReplayAsAI = true;
    bool aiTakesOverRecording = false;
    bool onlyFaceUserCassettes = false;
    bool usePinchTapes = true;
    bool streakModifiesCassetteSelection = true;
    std::int32_t maxWinLossStreakTapes = 5;
    float maxDistToEndToRecord = 10;
    std::int32_t easyMatchupsOnReturn = 2;
    std::int32_t hoursAwayForEasyMatchups = 38;

    // The match
    bool additionalTrophiesForWinStreak = true;
    std::int32_t gameThemeIndex = 11;
    float waveAccel = 0;
    std::int32_t boostLimit = 2;
    float maxDamageSuppressor = 1.8f;
    std::int32_t dragDamageMode = 0; ///< Damage numbers while a tower is dragged: 0 normal, 1 faint, else none.
    bool visualizeDeadshots = false;
    std::int32_t creepHitAnimation = 1;
    std::int32_t creepSkinABC = 10;
    std::int32_t creepDeathAB = 1;
    std::int32_t gameEndExplosionABC = 0;
    std::int32_t trackEndExplosionAB = 0;
    std::int32_t mergeEffectsABC = 0;
    std::int32_t cameraShake = 1;
};
