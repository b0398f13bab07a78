#include "game/core/settings/RemoteSettings.h"

#include "engine/core/Fields.h"

void ExperimentMapping::Describe(engine::Fields& f) {
    f("experiment", experiment)("description", description)("stringname", stringname)("onlyNewUsers", onlyNewUsers);
}

void RemoteConfigPopup::Describe(engine::Fields& f) { f("isActive", isActive)("title", title)("text", text); }

void ANRDetectorConfig::Describe(engine::Fields& f) {
    f("anrCountUntilAdBlock", anrCountUntilAdBlock)("anrThresholdMs", anrThresholdMs);
    f("closeAppBeforeGoogleANR", closeAppBeforeGoogleANR);
}

void RemoteSettings::Describe(engine::Fields& f) {
    f("forceUpdateVersion", forceUpdateVersion);
    f("MinimumSpace", minimumSpace);
    f("RemoteAssetBundles", remoteAssetBundles);
    f("WaitForAllBundles", waitForAllBundles);
    f("SaveConfig", saveConfig);
    f("UseStorageForSaves", useStorageForSaves);
    f("CloudSaveSourceOfTruth", cloudSaveSourceOfTruth);
    f("ForceConnCheckSuccess", forceConnCheckSuccess);
    f("ServerMaintenanceActive", serverMaintenanceActive);
    f("RequireAuthToSetReferrer", requireAuthToSetReferrer);
    f("PingCooldown", pingCooldown);
    f("NetInfoDisableWebcheck", netInfoDisableWebcheck);
    f("DeviceInfoEnabled", deviceInfoEnabled);
    f("AdditionalExcludedDevices", additionalExcludedDevices);
    f("ANRDetectorConfig", anrDetectorConfig);
    f("SaveErrorLogKillswitch", saveErrorLogKillswitch);
    f("RemoteConfigSanityCheck", sanityCheck);

    f("experimentMapping", experimentMapping);
    f("LogEventsToMonitoring", logEventsToMonitoring);
    f("EventSendProbabilityJson", eventSendProbability);
    f("sendExcludedEventsToAdjust", sendExcludedEventsToAdjust);
    f("excludedAdjustEventsJson", excludedAdjustEvents);
    f("listOfNetworkPartners", listOfNetworkPartners);
    f("GrantVIPJson", grantVip);
    f("UMPDebugModeDeviceIdentifiers", umpDebugModeDeviceIdentifiers);

    f("showAdsLevel", showAdsLevel);
    f("showAdsLevelBanners", showAdsLevelBanners);
    f("showAdsLevelIncent", showAdsLevelIncent);
    f("showAdsTimeMultiplierForIncentUsers", showAdsTimeMultiplierForIncentUsers);
    f("bannerRefreshRate", bannerRefreshRate);
    f("timeBetweenRewarded", timeBetweenRewarded);
    f("hideRewarded", hideRewarded);
    f("minRewardedVidCoins", minRewardedVidCoins);
    f("timeBetweenInterstitials", timeBetweenInterstitials);
    f("showNoAds", showNoAds);
    f("AlwaysAllowAds", alwaysAllowAds);
    f("adNetwork", adNetwork);
    f("DelayAdSdkInit", delayAdSdkInit);
    f("delayTimeForAdSDKWakeUp", delayTimeForAdSDKWakeUp);
    f("LogSuspiciousBanner", logSuspiciousBanner);
    f("MaxAdRefetchDelay", maxAdRefetchDelay);
    f("AdRevenueEventThreshold", adRevenueEventThreshold);
    f("UseNbAds", useNbAds);
    f("XDaysAdStart", xDaysAdStart);
    f("XGamesAdStart", xGamesAdStart);
    f("DelayAdsForNonOrganics", delayAdsForNonOrganics);
    f("sendADIssueTrackingEvent", sendADIssueTrackingEvent);

    f("showRateDialog", showRateDialog);
    f("RatingTestEnabled", ratingTestEnabled);
    f("CheckRatingVersion", checkRatingVersion);
    f("minAcceptableRatingForFakePopup", minAcceptableRatingForFakePopup);
    f("askLaterDaysForReviewPopup", askLaterDaysForReviewPopup);
    f("gameLink", gameRatingLink);

    f("RemotePopup", remotePopup);
    f("TutorialList", tutorialList);
    f("showLunchNotifs", showLunchNotifs);
    f("showNightNotifs", showNightNotifs);
    f("showEveningNotifs", showEveningNotifs);
    f("screenSleepTime", screenSleepTime);
    f("UIEffectsAB", uiEffectsAB);
    f("showAtt", showAtt);
    f("cameraTest", cameraTest);
    f("QualitySettings", qualitySettings);

    f("saleTitleText", saleTitleText);
    f("iapStarterTest", iapStarterTest);
    f("iapDoubleFirst", iapDoubleFirst);
    f("SalePurchaseGraceHours", salePurchaseGraceHours);
    f("NonSalePurchaseGraceHours", nonSalePurchaseGraceHours);
    f("shopRareDiscoveryChance", shopRareDiscoveryChance);
    f("chestRareDiscoveryChance", chestRareDiscoveryChance);
    f("LowCurrencyAmount", lowCurrencyAmount);
    f("AllowDailySpin", allowDailySpin);
    f("DisableXSub", disableXSub);
    f("ExchangeSettings", exchangeSettings);
    f("FeatureNewCards", featureNewCards);
    f("ChestSheet", chestSheet);
    f("DailySheet", dailySheet);
    f("DailyCheckInEnabled", dailyCheckInEnabled);
    f("DailyChestUnlocks", dailyChestUnlocks);
    f("AutoOpenChests", autoOpenChests);
    f("SeasonData", seasonData);
    f("AdditionalIAPItems", additionalIAPItems);
    f("daily_sale_product_id", dailySaleProductId);
    f("daily_sale_end_time", dailySaleEndTicks);
    f("UseUpgradeRoad", useUpgradeRoad);
    f("ShowRecommendedDecks", showRecommendedDecks);
    f("DisabledPlayerStaticInfoIDs", disabledPlayerStaticInfoIDs);
    f("FireChurn", fireChurn);
    f("FirePayer", firePayer);
    f("FireChurnPayer", fireChurnPayer);
    f("churnTest", churnTest);

    f("leaderboardsEnabled", leaderboardsEnabled);
    f("leaderboardBotNames", leaderboardBotNames);
    f("leaderboardBotMaxTrophyToMimic", leaderboardBotMaxTrophyToMimic);
    f("leaderboardBotTrophyMultiplier", leaderboardBotTrophyMultiplier);
    f("leaderboardBotMaxTrophyLoadoutToUse", leaderboardBotMaxTrophyLoadoutToUse);

    f("OnlineDisabled", onlineDisabled);
    f("OnlineRoomSize", onlineRoomSize);
    f("OnlineLobbyZoneLocked", onlineLobbyZoneLocked);
    f("OnlinePropsEnabled", onlinePropsEnabled);
    f("maxMatchmakingPing", maxMatchmakingPing);
    f("CoopMaxSearchTimeAB", coopMaxSearchTimeAB);
    f("CoopMinSearchTimeAB", coopMinSearchTimeAB);
    f("PvpMaxSearchTimeAB", pvpMaxSearchTimeAB);
    f("PvpMinSearchTimeAB", pvpMinSearchTimeAB);
    f("CoopMatchSearchTimeModifier", coopMatchSearchTimeModifier);
    f("TrophyThresholdToIncreaseSearch", trophyThresholdToIncreaseSearch);
    f("SearchRangeAfterThresholdModifier", searchRangeAfterThresholdModifier);
    f("GeneralTrophyRangeSearchModifier", generalTrophyRangeSearchModifier);
    f("WinLossStreakToModifyTrophyRange", winLossStreakToModifyTrophyRange);
    f("TrophyMatchSearchTimeModifier", trophyMatchSearchTimeModifier);
    f("AiDisconnectKicks", aiDisconnectKicks);
    f("PauseOnDisconnect", pauseOnDisconnect);

    f("DifficultyTest", difficultyTest);
    f("AIUpgradeGoalSlider", aiUpgradeGoalSlider);
    f("AIMergeGoalSlider", aiMergeGoalSlider);
    f("NewAIMinTrophy", newAiMinTrophy);
    f("NewAIMaxTrophy", newAiMaxTrophy);
    f("EnableReplayAsAI", enableReplayAsAI);
    f("AITakeOverRecording", aiTakesOverRecording);
    f("OnlyFaceUserCassettes", onlyFaceUserCassettes);
    f("UsePinchTapes", usePinchTapes);
    f("StreakModifiesCassetteSelection", streakModifiesCassetteSelection);
    f("MaxWinLossStreakTapes", maxWinLossStreakTapes);
    f("MaxDistToEndToRecord", maxDistToEndToRecord);
    f("EasyMatchupsOnReturn", easyMatchupsOnReturn);
    f("HoursAwayForEasyMatchups", hoursAwayForEasyMatchups);

    f("AdditionalTrophiesForWinStreak", additionalTrophiesForWinStreak);
    f("gameThemeIndex", gameThemeIndex);
    f("waveAccel", waveAccel);
    f("BoostLimit", boostLimit);
    f("MaxDamageSuppressor", maxDamageSuppressor);
    f("DragDamageMode", dragDamageMode);
    f("VisualizeDeadshots", visualizeDeadshots);
    f("CreepHitAnimation", creepHitAnimation);
    f("CreepSkinABC", creepSkinABC);
    f("CreepDeathAB", creepDeathAB);
    f("GameEndExplosionABC", gameEndExplosionABC);
    f("TrackEndExplosionAB", trackEndExplosionAB);
    f("MergeEffectsABC", mergeEffectsABC);
    f("CameraShake", cameraShake);
}
