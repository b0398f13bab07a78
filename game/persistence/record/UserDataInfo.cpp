#include "game/persistence/record/UserDataInfo.h"

#include "engine/core/Log.h"
#include "game/persistence/Saturating.h"
#include "game/persistence/record/Nicknames.h"

#include <numeric>

namespace {

const std::vector<int> firstEmotes = {0, 1, 2, 3, 4, 5};
const std::vector<int> firstAvatars = {0, 1};

/// What a player doesn't have yet is left out of the file.
template <class T> void IfAny(engine::Fields& f, const char* name, T& value) {
    if (f.Reading() || !value.empty()) f(name, value);
}

void RefuseNegative(const char* name, int& value) {
    if (value >= 0) return;
    engine::Log::Error("[Failsafe] Negative {}: {}. Resetting to 0.", name, value);
    value = 0;
}

} // namespace

void CinemaEntry::Describe(engine::Fields& f) {
    f("Type", Type)("Id", Id)("Amount", Amount)("Claimed", Claimed)("Unlocked", Unlocked);
    f("PathUid", PathUid)("PathIndex", PathIndex);
}

void PublicProfile::Describe(engine::Fields& f) {
    f("PhotonUserId", PhotonUserId)("AvatarId", AvatarId)("Trophies", Trophies)("Nickname", Nickname);
    f("RegistrationToken", RegistrationToken)("FirebaseUid", FirebaseUid)("ReferrerId", ReferrerId);
    f("languageCode", languageCode)("LastUpdatedTicks", LastUpdatedTicks);
}

UserDataInfo UserDataInfo::ForNewPlayer() {
    UserDataInfo info;
    info.nickname = Nicknames::GenerateGuestName();
    info.freemiumCurrency = 100;
    info.premiumCurrency = 30;
    info.cpuGKLevel = 2;
    info.coopModeCount = coopPlays;
    info.Repair();
    return info;
}

void UserDataInfo::Describe(engine::Fields& f) {
    f("nickname", nickname);
    IfAny(f, "firebaseUniqueId", firebaseUniqueId);
    f("paidForNameChange", paidForNameChange)("countryIcon", countryIcon);
    IfAny(f, "photonId", photonId);
    f("arena", arena)("winCount", winCount)("winStreak", winStreak)("dailyWinCount", dailyWinCount);
    f("coopModeCount", coopModeCount)("maxCoopMode", maxCoopMode)("lastCoopModeTicks", lastCoopModeTicks);
    f("goalTarget", goalTarget)("dailyWinTimestampTicks", dailyWinTimestampTicks)("lossCount", lossCount);
    f("easyMatchupsRemaining", easyMatchupsRemaining)("currentChest", currentChest)("totalChests", totalChests);
    f("currentDailyQuestSet", currentDailyQuestSet)("currentWeeklyQuestSet", currentWeeklyQuestSet);
    f("cpuGKLevel", cpuGKLevel)("freemiumCurrency", freemiumCurrency)("premiumCurrency", premiumCurrency);
    f("experiencePoints", experiencePoints)("arenaTrophies", arenaTrophies);
    f("trophyRewardsProgress", trophyRewardsProgress);
    IfAny(f, "userSpecialEventsData", userSpecialEventsData);
    f("userSpecialEventsHistory", userSpecialEventsHistory)("upgradeModifier", upgradeModifier);
    f("eventTickets", eventTickets)("purchasedIapItems", purchasedIapItems)("offeredIapItems", offeredIapItems);
    f("offeredIapCollectionItems", offeredIapCollectionItems)("purchasedUniqueIapIds", purchasedUniqueIapIds);
    f("tut1Complete", tut1Complete)("tut2Complete", tut2Complete)("tut3Complete", tut3Complete);
    f("coopTutComplete", coopTutComplete)("skipUpgradeTut", skipUpgradeTut)("skipQuestTut", skipQuestTut);
    f("battlePassFreeProgress", battlePassFreeProgress)("battlePassPremiumProgress", battlePassPremiumProgress);
    f("isVip", isVip)("lastRolloverFinished", lastRolloverFinished);
    f("currentBattlePassSeason", currentBattlePassSeason)("battlePassPoints", battlePassPoints);
    f("battlePassPointsToday", battlePassPointsToday)("battlePassDayTimestampTicks", battlePassDayTimestampTicks);
    f("discordGrantClaimed", discordGrantClaimed)("redditGrantClaimed", redditGrantClaimed);
    f("whatsappGrantClaimed", whatsappGrantClaimed)("tiktokGrantClaimed", tiktokGrantClaimed);
    f("userRecords", userRecords)("boostTimeStampTicks", boostTimeStampTicks)("boostCount", boostCount);
    f("exchangeTimeStampTicks", exchangeTimeStampTicks)("exchangeCount", exchangeCount);
    f("tutorialProgress", tutorialProgress)("unlockedEmotes", unlockedEmotes)("currentEmotes", currentEmotes);
    f("unlockedAvatars", unlockedAvatars)("currentAvatar", currentAvatar)("redeemedPromoCode", redeemedPromoCode);
    f("dailyCheckInProgress", dailyCheckInProgress)("lastDailyCheckInTicks", lastDailyCheckInTicks);
    f("lastGameOpenInTicks", lastGameOpenInTicks)("versionPlayed", versionPlayed)("eventPoints", eventPoints);
    f("pointEventProgress", pointEventProgress)("regionPref", regionPref);
    f("lastConnectedRegion", lastConnectedRegion)("powerSavingEnabled", powerSavingEnabled);
    f("friendPhotonIDs", friendPhotonIDs)("outgoingFriendRequests", outgoingFriendRequests);
    f("outgoingBotFriendRequestPhotonIdToPp", outgoingBotFriendRequestPhotonIdToPp);
    f("churnTracker", churnTracker)("referer", referer)("claimedReferrals", claimedReferrals)("lastDailySpinTicks",
                                                                                              lastDailySpinTicks);
    f("manuallySetPowersave", manuallySetPowersave)("unlockedPerks", unlockedPerks);
    IfAny(f, "selectedPerks", selectedPerks);
    f("selectedPerksNew", selectedPerksNew);
    IfAny(f, "cinemaEntries", cinemaEntries);
    f("currentCinemaUid", currentCinemaUid)("currentCinemaIndex", currentCinemaIndex);
    f("currentCinemaTheme", currentCinemaTheme)("cinemaPathsRemaining", cinemaPathsRemaining);
    f("lastCinemaReset", lastCinemaReset)("nextCinemaReset", nextCinemaReset)("isFirstCinema", isFirstCinema);
    f("hasSeenCinema", hasSeenCinema)("firstPlayerCardCount", firstPlayerCardCount);
    f("previousInventoryHash", previousInventoryHash)("previousCardCounts", previousCardCounts);
    f("previousCardLevels", previousCardLevels)("previouslyUnlockedCards", previouslyUnlockedCards);
    f("chestUnlocksToday", chestUnlocksToday)("nextDailyChestResetTicks", nextDailyChestResetTicks);
    f("saveBugEventSent", saveBugEventSent)("TrophySeasonRecords", TrophySeasonRecords);
}

void UserDataInfo::Repair() {
    RefuseNegative("arena value", arena);
    RefuseNegative("eventTickets", eventTickets);
    RefuseNegative("coins", freemiumCurrency);
    RefuseNegative("gems", premiumCurrency);

    if (!arenaTrophies.empty() && arenaTrophies.size() < arenaSlots)
        engine::Log::Error("[Failsafe] arenaTrophies array too small: {}. Resizing to {}.", arenaTrophies.size(),
                           arenaSlots);
    arenaTrophies.resize(std::max<std::size_t>(arenaTrophies.size(), arenaSlots));

    if (currentEmotes.empty()) currentEmotes = firstEmotes;
    currentEmotes.resize(emoteSlots, noEmote);
    if (unlockedEmotes.size() < firstEmotes.size()) unlockedEmotes = firstEmotes;
    if (unlockedAvatars.empty()) unlockedAvatars = firstAvatars;

    if (!isVip) maxCoopMode = coopPlays;
    nickname = Nicknames::Sanitize(nickname);
    for (const auto& [card, perk] : selectedPerks) selectedPerksNew.push_back(perk);
    selectedPerks.clear();
    TrophySeasonRecords.try_emplace(-1, -1);
}

int UserDataInfo::TotalTrophies() const {
    return std::accumulate(arenaTrophies.begin(), arenaTrophies.end(), 0, &SaturatingSum);
}
