/*
 * Fills in and sends the analytics events for unlocked avatars and for bought, unaffordable and
 * swapped emotes. The events reuse general fields of `PlayerStat`, so the meaning of a field
 * depends on the event: `price` holds an arena for avatars, and `gameMode` holds a price or a list
 * of ids for emotes. The emote reports read the player's data at the moment of the call, so that
 * data must be available and up to date.
 */
#include "game/cosmetics/CosmeticReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/Constants.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"

/// Returns the ids of twenty emotes, each followed by 1 if the player owns it: "6_1_7_0_..._-1_0". Leaves out the
/// emotes that every player has, and fills the list up with -1.
static std::string OwnedEmotes(std::size_t page = 0) {
    constexpr std::size_t listed = 20;
    // Without a database the result is an empty text, not a list of fillers.
    if (CosmeticResources::EmoteDB().empty()) return {};
    const std::vector<int>& owned = UserData::Instance()->UnlockedEmotes();
    std::vector<std::string> entries;
    for (const EmoteCosmetic& emote : CosmeticResources::EmoteDB())
        if (std::ranges::count(Constants::defaultEmotes, emote.id) == 0)
            entries.push_back(fmt::format("{}_{:d}", emote.id, std::ranges::count(owned, emote.id) > 0));
    // Cuts or pads the list so that it ends exactly with the wanted page, which is then its last
    // twenty entries. With 27 entries, page 1 resizes to 40 and returns the last 7 of them and 13
    // fillers.
    entries.resize((page + 1) * listed, "-1_0");
    return fmt::format("{}", fmt::join(std::span(entries).last(listed), "_"));
}

void Report::AvatarUnlocked(int avatar, int arena) {
    PlayerStat stat;
    stat.counter = "avatar";
    stat.type = "unlock_avatar";
    stat.type2 = std::to_string(avatar);
    stat.price = static_cast<float>(arena);
    stat.SendEvent(StatConsts::achievement);
}

static PlayerStat EmotePurchase(const char* counter, int price, int emote) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = "buy_emote";
    stat.type2 = std::to_string(emote);
    // The price is negated as an amount spent: 50 becomes "0_-50_0_0_0".
    stat.gameMode = fmt::format("0_{}_0_0_0", -price);
    stat.endState = OwnedEmotes();
    return stat;
}

void Report::EmoteBought(int price, int emote) {
    EmotePurchase(StatConsts::counterGrant, price, emote).SendEvent(StatConsts::search);
}

void Report::EmoteUnaffordable(int price, int emote) {
    EmotePurchase("pinch", price, emote).SendEvent(StatConsts::registrationComplete);
}

void Report::EmoteSwapped(int swappedIn, int swappedOut) {
    PlayerStat stat;
    stat.counter = "emote_roster";
    stat.type = "emote_roster_edit";
    // Putting emote 7 into an empty slot, with 1, 2 and 7 as the current emotes, gives
    // "7_-1_1_2_7".
    stat.gameMode =
        fmt::format("{}_{}_{}", swappedIn, swappedOut, fmt::join(UserData::Instance()->CurrentEmotes(), "_"));
    // The two pages together cover the first 40 emotes that aren't defaults. Later ones don't
    // appear in the report.
    stat.endState = OwnedEmotes(0);
    stat.bossInfo = OwnedEmotes(1);
    stat.SendEvent(StatConsts::tutorialComplete);
}
