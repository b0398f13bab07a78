/*
 * Decides whether the current player may redeem a promo record, and turns the record's amounts
 * into goods. `Judge` reads the metadata and the player's saved data and changes neither.
 * `Currencies`, `ListedCards` and `RandomCards` each build their own list and drop lines without
 * an amount; chests and the pass aren't converted here. Comparing and hashing whole records both
 * work on the same sorted JSON text, so records that are equal also have equal hashes.
 */
#include "game/shop/promo/PromoInfo.h"

#include "engine/core/Json.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "services/signin/SignIn.h"

#include <charconv>

namespace {

/// Returns the decimal number at the beginning of the text, or 0 if there is none.
float VersionNumber(const std::string& text) {
    // If parsing fails, `from_chars` leaves this value untouched, so the 0 is the result. Parsing
    // stops at the first character that doesn't fit: "2.35.1" gives 2.35.
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// Both limits count from 0, so limits of 2 and 5 are shown as 3 and 6. Adding `1LL` widens the
// sum, so that even the largest int can't overflow.
LocText ArenaRefusal(int least, int most) {
    // Players see arenas counted from 1.
    const std::string first = std::to_string(least + 1LL), last = std::to_string(most + 1LL);
    // A lowest arena of 0 excludes nobody, so the text then names only the highest one. Likewise,
    // a highest arena below 1 leaves only the lowest one in the text.
    if (least >= 1 && most >= 1) return {"PromoArenaRange", {first, last}};
    return least < 1 ? LocText("PromoArenaMax", {last}) : LocText("PromoArenaMin", {first});
}

Goods WithoutNothing(Goods goods) {
    // Negative amounts are dropped as well as zeros.
    std::erase_if(goods, [](const RewardLine& line) { return line.amount < 1; });
    return goods;
}

/// Returns the record as JSON with sorted lists, so that equal records give the same text.
std::string SortedJson(PromoInfo record) {
    // `record` is a copy, so sorting doesn't reorder the caller's lists. Cards are ordered by id
    // and then by amount, and so are chests.
    std::ranges::sort(record.cards_package);
    std::ranges::sort(record.chests);
    return engine::ToJson(record);
}

// Multiplies before it mixes in each byte, so the order of the letters matters: "AB" gives 65,
// then 65 * 397 ^ 66 = 25743. Overflow just wraps, because the type is unsigned.
std::size_t HashOfText(const std::string& text) {
    std::size_t hash = 0;
    for (const unsigned char letter : text) hash = hash * 397 ^ letter;
    return hash;
}

} // namespace

// The first rule that fails supplies the message, so the order of the checks matters. Refusals are
// final only for disabled, expired and already redeemed codes; the others leave a pending claim in
// place.
std::optional<PromoInfo::Refusal> PromoInfo::Judge(const std::string& code, bool isFromWeb) const {
    const UserData& player = *UserData::Instance();
    if (!metadata.enable) return {{{"PromoNotExist", {code}}, true}};
    if (VersionNumber(metadata.min_version) > VersionNumber(NbGameManager::AppVersion)) return {{"PromoUpdate"}};
    // Not final: the code can still be granted as a claim that waits under the player's name.
    if (metadata.max_claim <= 0 && !isFromWeb) return {{"PromoMaxClaims"}};
    // The tick `valid_until` itself still counts as valid.
    if (NbGameManager::GetUtcNowTicks() > metadata.valid_until) return {{{"PromoExpired", {code}}, true}};
    // A `max_arena` of 0 is a real limit that admits only arena 0; a negative one switches the
    // upper limit off.
    if (player.Arena() < metadata.min_arena || (metadata.max_arena >= 0 && player.Arena() > metadata.max_arena))
        return {{ArenaRefusal(metadata.min_arena, metadata.max_arena)}};
    if (metadata.require_cloud_login && services::SignIn::Instance().UserId().empty()) return {{"PromoGooglePlay"}};
    if (!metadata.re_redeemable && std::ranges::count(player.userDataInfo.claims.redeemedPromoCode, code) > 0)
        return {{{"PromoRedeemed", {code}}, true}};
    return std::nullopt;
}

Goods PromoInfo::Currencies() const {
    return WithoutNothing({RewardLine::Coins(coins), RewardLine::Gems(gems), RewardLine::Tickets(event_tickets)});
}

// Entries with a card id below 1 are skipped. Two entries for the same card stay separate lines.
Goods PromoInfo::ListedCards() const {
    Goods goods;
    for (const Cards& cards : cards_package)
        if (cards.card_id >= 1) goods.push_back(RewardLine::Card(cards.card_id, cards.amount));
    return WithoutNothing(goods);
}

Goods PromoInfo::RandomCards() const {
    return WithoutNothing({RewardLine::RandomCard("Common", nof_commons), RewardLine::RandomCard("Rare", nof_rare),
                           RewardLine::RandomCard("Epic", nof_epic),
                           RewardLine::RandomCard("Legendary", nof_legendary)});
}

bool PromoInfo::operator==(const PromoInfo& other) const { return SortedJson(*this) == SortedJson(other); }

std::size_t PromoInfo::Hash() const { return HashOfText(SortedJson(*this)); }
std::size_t PromoInfo::Metadata::Hash() const { return HashOfText(engine::ToJson(*this)); }
std::size_t PromoInfo::Cards::Hash() const { return HashOfText(engine::ToJson(*this)); }
std::size_t PromoInfo::Chest::Hash() const { return HashOfText(engine::ToJson(*this)); }

void PromoInfo::Metadata::Describe(engine::Fields& f) {
    f("enable", enable)("max_claim", max_claim)("valid_until", valid_until)("require_cloud_login", require_cloud_login);
    f("re_redeemable", re_redeemable)("min_version", min_version)("max_arena", max_arena)("min_arena", min_arena);
}

void PromoInfo::Cards::Describe(engine::Fields& f) { f("card_id", card_id)("amount", amount); }
void PromoInfo::Chest::Describe(engine::Fields& f) { f("chest_id", chest_id)("amount", amount); }

// The JSON text behind `==` and `Hash` is made from described fields, so a new reward field has to
// be listed here to count in either.
void PromoInfo::Describe(engine::Fields& f) {
    f("metadata", metadata)("coins", coins)("gems", gems)("event_tickets", event_tickets);
    f("cards_package", cards_package)("nof_commons", nof_commons)("nof_rare", nof_rare)("nof_epic", nof_epic);
    f("nof_legendary", nof_legendary)("chests", chests)("grant_korvane_pass", grant_korvane_pass);
}
