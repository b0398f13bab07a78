/*
 * Holds the fields of the player's record, names them for the file, and brings a record into a
 * valid state. The fields live in one Topics object on the heap; the public topic members of
 * UserDataInfo are references into it, so copying is written by hand to copy the values and not
 * the references. Describe serves both reading and writing. After reading, Repair has to run, as
 * it also moves perks to their new list and gives other lists their lengths. ForNewPlayer calls it
 * itself.
 */
#include "game/persistence/record/UserDataInfo.h"

#include "engine/core/Log.h"
#include "game/core/utilities/Saturating.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/fields/AuditFields.h"
#include "game/persistence/record/fields/CinemaFields.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/CosmeticFields.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/EventFields.h"
#include "game/persistence/record/fields/ExperienceFields.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/record/fields/SkillFields.h"
#include "game/persistence/record/fields/TrophyFields.h"
#include "game/persistence/record/fields/WalletFields.h"

#include <numeric>

namespace {

const std::vector<int> firstEmotes = {0, 1, 2, 3, 4, 5};
const std::vector<int> firstAvatars = {0, 1};

/// Leaves empty values out of the file.
template <class T> void IfAny(engine::Fields& f, const char* name, T& value) {
    // While reading, the value is still empty, so the field must be visited regardless, or it
    // would never be filled from the file.
    if (f.Reading() || !value.empty()) f(name, value);
}

void RefuseNegative(const char* name, int& value) {
    // 0 is valid and passes unlogged; -5 is logged with its old value and becomes 0. The name only
    // serves the log.
    if (value >= 0) return;
    engine::Log::Error("[Failsafe] Negative {}: {}. Resetting to 0.", name, value);
    value = 0;
}

} // namespace

// The strings are the keys in the data. Renaming a member doesn't affect stored data, but renaming
// its string would cut off values stored under the old one.
void CinemaEntry::Describe(engine::Fields& f) {
    f("Type", Type)("Id", Id)("Amount", Amount)("Claimed", Claimed)("Unlocked", Unlocked);
    f("PathUid", PathUid)("PathIndex", PathIndex);
}

void PublicProfile::Describe(engine::Fields& f) {
    f("PhotonUserId", PhotonUserId)("AvatarId", AvatarId)("Trophies", Trophies)("Nickname", Nickname);
    f("RegistrationToken", RegistrationToken)("FirebaseUid", FirebaseUid)("ReferrerId", ReferrerId);
    f("languageCode", languageCode)("LastUpdatedTicks", LastUpdatedTicks);
}

// Defined here so that the class's header needs only forward declarations of the field types. A
// new topic needs a member here, a reference in UserDataInfo and an entry in the constructor's
// list.
struct UserDataInfo::Topics {
    IdentityFields identity;
    WalletFields wallet;
    CounterFields counters;
    TrophyFields trophies;
    ExperienceFields experience;
    ClaimFields claims;
    PassFields pass;
    EventFields events;
    PurchaseFields purchases;
    FlagFields flags;
    CosmeticFields cosmetics;
    FriendFields friends;
    SkillFields skills;
    CinemaFields cinema;
    AuditFields audit;
    HabitFields habits;
};

// Members are initialized in the order of their declaration. The pointer `topics` must stay
// declared before the references, since each of them is bound through it.
UserDataInfo::UserDataInfo()
    : topics(std::make_unique<Topics>()), identity(topics->identity), wallet(topics->wallet),
      counters(topics->counters), trophies(topics->trophies), experience(topics->experience), claims(topics->claims),
      pass(topics->pass), events(topics->events), purchases(topics->purchases), flags(topics->flags),
      cosmetics(topics->cosmetics), friends(topics->friends), skills(topics->skills), cinema(topics->cinema),
      audit(topics->audit), habits(topics->habits) {}
// Delegates first, so the copy gets a Topics of its own, and then takes over the values. Copied
// references would point into `other` and dangle once it is gone.
UserDataInfo::UserDataInfo(const UserDataInfo& other) : UserDataInfo() { *this = other; }
// Must be defined where Topics is complete, because unique_ptr deletes it here.
UserDataInfo::~UserDataInfo() = default;

UserDataInfo& UserDataInfo::operator=(const UserDataInfo& other) {
    *topics = *other.topics;
    return *this;
}

UserDataInfo UserDataInfo::ForNewPlayer() {
    UserDataInfo info;
    info.identity.nickname = Nicknames::GenerateGuestName();
    info.wallet.freemiumCurrency = 100;
    info.wallet.premiumCurrency = 30;
    info.counters.cpuGKLevel = 2;
    info.flags.coopModeCount = FlagFields::coopPlays;
    // Fills in the first emotes and avatars and the trophy slots, which the lines above leave out.
    info.Repair();
    return info;
}

// One list serves both directions: f either fills each field or writes it out, so a field missing
// here is neither saved nor loaded.
void UserDataInfo::Describe(engine::Fields& f) {
    f("nickname", identity.nickname);
    IfAny(f, "firebaseUniqueId", identity.firebaseUniqueId);
    f("paidForNameChange", identity.paidForNameChange);
    f("countryIcon", identity.countryIcon);
    IfAny(f, "photonId", identity.photonId);
    IfAny(f, "photonSecret", identity.photonSecret);
    f("arena", trophies.arena);
    f("winCount", counters.winCount);
    f("winStreak", counters.winStreak);
    f("dailyWinCount", counters.dailyWinCount);
    f("coopModeCount", flags.coopModeCount);
    f("maxCoopMode", flags.maxCoopMode);
    f("lastCoopModeTicks", flags.lastCoopModeTicks);
    f("goalTarget", flags.goalTarget);
    f("dailyWinTimestampTicks", counters.dailyWinTimestampTicks);
    f("lossCount", counters.lossCount);
    f("easyMatchupsRemaining", counters.easyMatchupsRemaining);
    f("currentChest", counters.currentChest);
    f("totalChests", counters.totalChests);
    f("currentDailyQuestSet", counters.currentDailyQuestSet);
    f("currentWeeklyQuestSet", counters.currentWeeklyQuestSet);
    f("cpuGKLevel", counters.cpuGKLevel);
    f("freemiumCurrency", wallet.freemiumCurrency);
    f("premiumCurrency", wallet.premiumCurrency);
    f("experiencePoints", experience.experiencePoints);
    f("arenaTrophies", trophies.arenaTrophies);
    f("trophyRewardsProgress", claims.trophyRewardsProgress);
    IfAny(f, "userSpecialEventsData", events.userSpecialEventsData);
    IfAny(f, "putAwayRuns", events.putAwayRuns);
    f("userSpecialEventsHistory", events.userSpecialEventsHistory);
    f("upgradeModifier", experience.upgradeModifier);
    f("eventTickets", wallet.eventTickets);
    f("purchasedIapItems", purchases.purchasedIapItems);
    f("offeredIapItems", purchases.offeredIapItems);
    f("offeredIapCollectionItems", purchases.offeredIapCollectionItems);
    f("purchasedUniqueIapIds", purchases.purchasedUniqueIapIds);
    f("grantedOrderIds", purchases.grantedOrderIds);
    f("tut1Complete", flags.tut1Complete);
    f("tut2Complete", flags.tut2Complete);
    f("tut3Complete", flags.tut3Complete);
    f("coopTutComplete", flags.coopTutComplete);
    f("skipUpgradeTut", flags.skipUpgradeTut);
    f("skipQuestTut", flags.skipQuestTut);
    f("battlePassFreeProgress", pass.battlePassFreeProgress);
    f("battlePassPremiumProgress", pass.battlePassPremiumProgress);
    f("isVip", pass.isVip);
    f("lastRolloverFinished", pass.lastRolloverFinished);
    f("currentBattlePassSeason", pass.currentBattlePassSeason);
    f("battlePassPoints", pass.battlePassPoints);
    f("battlePassPointsToday", pass.battlePassPointsToday);
    f("battlePassDayTimestampTicks", pass.battlePassDayTimestampTicks);
    f("bonusCoinsPaid", pass.bonusCoinsPaid)("plusTiers", pass.plusTiers);
    f("discordGrantClaimed", flags.discordGrantClaimed);
    f("redditGrantClaimed", flags.redditGrantClaimed);
    f("whatsappGrantClaimed", flags.whatsappGrantClaimed);
    f("tiktokGrantClaimed", flags.tiktokGrantClaimed);
    f("userRecords", counters.userRecords);
    f("boostTimeStampTicks", counters.boostTimeStampTicks);
    f("boostCount", counters.boostCount);
    f("exchangeTimeStampTicks", counters.exchangeTimeStampTicks);
    f("exchangeCount", counters.exchangeCount);
    f("tutorialProgress", flags.tutorialProgress);
    f("unlockedEmotes", cosmetics.unlockedEmotes);
    f("currentEmotes", cosmetics.currentEmotes);
    f("unlockedAvatars", cosmetics.unlockedAvatars);
    f("currentAvatar", cosmetics.currentAvatar);
    f("redeemedPromoCode", claims.redeemedPromoCode);
    f("dailyCheckInProgress", claims.dailyCheckInProgress);
    f("lastDailyCheckInTicks", claims.lastDailyCheckInTicks);
    f("lastGameOpenInTicks", habits.lastGameOpenInTicks);
    f("versionPlayed", flags.versionPlayed);
    f("eventPoints", events.eventPoints);
    f("pointEventProgress", events.pointEventProgress);
    f("regionPref", habits.regionPref);
    f("lastConnectedRegion", habits.lastConnectedRegion);
    f("powerSavingEnabled", habits.powerSavingEnabled);
    f("friendPhotonIDs", friends.friendPhotonIDs);
    f("outgoingFriendRequests", friends.outgoingFriendRequests);
    f("outgoingBotFriendRequestPhotonIdToPp", friends.outgoingBotFriendRequestPhotonIdToPp);
    f("churnTracker", habits.churnTracker);
    f("referer", friends.referer);
    f("claimedReferrals", friends.claimedReferrals);
    f("lastDailySpinTicks", claims.lastDailySpinTicks);
    f("manuallySetPowersave", habits.manuallySetPowersave);
    f("unlockedPerks", skills.unlockedPerks);
    // Read so that Repair can move its perks to selectedPerksNew. Repair then empties it, so a
    // repaired record doesn't write this key.
    IfAny(f, "selectedPerks", skills.selectedPerks);
    f("selectedPerksNew", skills.selectedPerksNew);
    IfAny(f, "cinemaEntries", cinema.cinemaEntries);
    f("currentCinemaUid", cinema.currentCinemaUid);
    f("currentCinemaIndex", cinema.currentCinemaIndex);
    f("currentCinemaTheme", cinema.currentCinemaTheme);
    f("cinemaPathsRemaining", cinema.cinemaPathsRemaining);
    f("lastCinemaReset", cinema.lastCinemaReset);
    f("nextCinemaReset", cinema.nextCinemaReset);
    f("isFirstCinema", cinema.isFirstCinema);
    f("hasSeenCinema", cinema.hasSeenCinema);
    f("firstPlayerCardCount", audit.firstPlayerCardCount);
    f("previousInventoryHash", audit.previousInventoryHash);
    f("previousCardCounts", audit.previousCardCounts);
    f("previousCardLevels", audit.previousCardLevels);
    f("previouslyUnlockedCards", audit.previouslyUnlockedCards);
    f("chestUnlocksToday", counters.chestUnlocksToday);
    f("nextDailyChestResetTicks", counters.nextDailyChestResetTicks);
    f("saveBugEventSent", audit.saveBugEventSent);
    f("TrophySeasonRecords", trophies.TrophySeasonRecords);
}

void UserDataInfo::Repair() {
    RefuseNegative("arena value", trophies.arena);
    RefuseNegative("eventTickets", wallet.eventTickets);
    RefuseNegative("coins", wallet.freemiumCurrency);
    RefuseNegative("gems", wallet.premiumCurrency);

    // Only a list that has entries, but too few, is logged. An empty one is extended silently
    // below.
    if (!trophies.arenaTrophies.empty() && trophies.arenaTrophies.size() < TrophyFields::arenaSlots)
        engine::Log::Error("[Failsafe] arenaTrophies array too small: {}. Resizing to {}.",
                           trophies.arenaTrophies.size(), TrophyFields::arenaSlots);
    // The maximum keeps a longer list from being cut. If arenaSlots were 10, 3 entries would
    // become 10, and 12 would stay 12.
    trophies.arenaTrophies.resize(std::max<std::size_t>(trophies.arenaTrophies.size(), TrophyFields::arenaSlots));

    // Must come before the resize, which would fill an empty list with noEmote and so hide that it
    // was empty.
    if (cosmetics.currentEmotes.empty()) cosmetics.currentEmotes = firstEmotes;
    // Cuts a list that is too long, and fills up a short one with noEmote.
    cosmetics.currentEmotes.resize(CosmeticFields::emoteSlots, CosmeticFields::noEmote);
    if (cosmetics.unlockedEmotes.size() < firstEmotes.size()) cosmetics.unlockedEmotes = firstEmotes;
    if (cosmetics.unlockedAvatars.empty()) cosmetics.unlockedAvatars = firstAvatars;

    // For a VIP, the stored maximum stays as it is. Without isVip, a different maximum left in the
    // record goes back to coopPlays.
    if (!pass.isVip) flags.maxCoopMode = FlagFields::coopPlays;
    identity.nickname = Nicknames::Sanitize(identity.nickname);
    // Keeps only the perk, not the card it was stored under, and appends it after those already in
    // the new list.
    for (const auto& [card, perk] : skills.selectedPerks) skills.selectedPerksNew.push_back(perk);
    // Without this, the next Repair would append the same perks again.
    skills.selectedPerks.clear();
    // Makes sure that the map has the key -1. An existing entry isn't changed, whatever its value.
    trophies.TrophySeasonRecords.try_emplace(-1, -1);
}

int UserDataInfo::TotalTrophies() const {
    // SaturatingSum takes the place of plain addition, whose overflow would be undefined for int.
    // With no entries the sum is 0; {30, 50, 20} goes 0, 30, 80, 100.
    return std::accumulate(trophies.arenaTrophies.begin(), trophies.arenaTrophies.end(), 0, &SaturatingSum);
}
