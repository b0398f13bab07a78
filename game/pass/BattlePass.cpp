/*
 * Applies the rules of the season's pass to the catalog and the player's record. `Rewards` filters
 * the catalog and replaces emotes that the player owns, and `Tiers` groups the result by tier.
 * Totals, counts and claims all start from `Tiers`, so they agree on what is offered. Progress and
 * claims stay in `UserData`; the only thing kept here is the filtered list of the current catalog.
 */
#include "game/pass/BattlePass.h"

#include "game/cards/chests/ChestInfo.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/core/time/Calendar.h"
#include "game/economy/Price.h"
#include "game/goods/RewardKind.h"
#include "game/pass/PassReports.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

bool BattlePassTier::CanClaim(bool premium) const {
    const UserData& player = *UserData::Instance();
    // The reward is tested first, because the last condition dereferences it and a tier may have
    // nothing on this track.
    return Reward(premium) && player.BattlePassTier() >= tier && (!premium || player.IsBattlePassUnlocked()) &&
           !player.HasReceivedBattlePassReward(Reward(premium)->uniqueID, premium);
}

const BattlePassData& BattlePass::PassData() { return UserData::SeasonPass().data; }

/// Offers gems instead of an emote that the player already owns. Claimed rewards stay as they were.
static void OfferGemsForOwnEmote(BattlePassRewardInfo& reward) {
    const UserData& player = *UserData::Instance();
    // Gems that replace an emote are claimed under the negative ID, so the record shows which of
    // the two the player got.
    const auto isClaimed = [&](int id) { return player.HasReceivedBattlePassReward(id, reward.premium == 1); };
    if (!reward.Is("Emote") || std::ranges::count(player.UnlockedEmotes(), reward.Id()) == 0) return;
    // Take an emote with ID 12 that the player owns. If 12 was claimed, the emote came from this
    // pass and stays. If nothing was claimed, gems with ID -12 are offered. If -12 was claimed,
    // the gems are shown again, as claimed.
    if (isClaimed(reward.uniqueID) && !isClaimed(-reward.uniqueID)) return;
    // Replaces only the `RewardLine` part, so the reward keeps its tier and its track.
    static_cast<RewardLine&>(reward) = {
        .rewardType = "Gems", .amount = Cosmetics::duplicateEmoteGems, .uniqueID = -reward.uniqueID};
    reward.feature = false;
}

std::vector<BattlePassRewardInfo> BattlePass::Rewards() {
    static std::vector<BattlePassRewardInfo> rewards;
    static const BattlePassCatalog* edition = nullptr; // catalogs are never freed, so a new one has a new address
    // `exchange` stores the new address and returns the old one, so the list is filtered once per
    // catalog. The first call always filters, because the old address is null.
    if (const BattlePassCatalog* pass = &UserData::SeasonPass(); std::exchange(edition, pass) != pass) {
        rewards = pass->rewards;
        std::erase_if(rewards, std::not_fn(&RewardKind::CanGive));
    }
    // The replacement works on a copy, because it depends on what the player owns at the moment.
    // The stored list must keep the original emotes.
    std::vector<BattlePassRewardInfo> offered = rewards;
    std::ranges::for_each(offered, &OfferGemsForOwnEmote);
    return offered;
}

std::vector<BattlePassTier> BattlePass::Tiers() {
    std::vector<BattlePassTier> tiers;
    for (BattlePassRewardInfo reward : Rewards()) {
        reward.rewardArena = UserData::Instance()->Arena();
        // Rewards of a tier needn't be next to each other in the catalog. A new tier is added at
        // the end, and `insert` returns a valid iterator even if the vector moves. If a tier has
        // two rewards on the same track, the later one wins.
        auto tier = std::ranges::find(tiers, reward.tier, &BattlePassTier::tier);
        if (tier == tiers.end()) tier = tiers.insert(tier, {reward.tier});
        (reward.premium == 1 ? tier->premiumReward : tier->freeReward) = std::move(reward);
    }
    return tiers;
}

TotalBattlePassRewards BattlePass::TotalRewards() {
    TotalBattlePassRewards total;
    for (const BattlePassTier& tier : Tiers()) {
        if (!tier.premiumReward) continue;
        const Goods line{*tier.premiumReward};
        total.coins += line.Coins();
        total.gems += line.Gems();
        total.emotes += line.AmountOf("Emote");
        total.avatars += line.AmountOf("Avatar");
        const auto type = line[0].Is("Chest") ? Chests::ParseChestType(line[0].rewardId) : std::nullopt;
        if (const ChestInfo* chest = type ? Chests::GetChestInfo(*type, line[0].rewardArena) : nullptr) {
            // Only the lower limits and the guaranteed cards count, so the total is what a player
            // gets with the worst luck.
            total.coins += chest->goldMin;
            total.gems += chest->gemMin;
            total.commons += chest->cards[0].guaranteed;
            total.rares += chest->cards[1].guaranteed;
            total.epics += chest->cards[2].guaranteed;
            total.legendaries += chest->cards[3].guaranteed;
        }
    }
    return total;
}

std::string TotalBattlePassRewards::RewardString() const {
    std::string text;
    if (gems > 0) text += fmt::format("{} <sprite=0>", GroupedText(gems));
    if (coins > 0) text += fmt::format("   {} <sprite=1>", GroupedText(coins));
    if (commons > 0) text += fmt::format("   {}<sprite=10>", GroupedText(commons));
    if (rares > 0) text += fmt::format("   {}<sprite=11>", GroupedText(rares));
    if (epics > 0) text += fmt::format("   {}<sprite=8>", GroupedText(epics));
    // Amounts of zero are left out. From here on the wording depends on the number: 1 legendary
    // uses "txtOneLegendary", 3 use "txtLegendaries".
    if (legendaries > 0)
        text += fmt::format("\n<color=#F5D31C>{} {}</color>", legendaries,
                            LocText(legendaries == 1 ? "txtOneLegendary" : "txtLegendaries").Get());
    if (emotes > 0)
        text += LocText(emotes == 1 ? "txtExclusiveEmote" : "txtExclusiveEmotes", {std::to_string(emotes)}).Get();
    if (avatars > 0)
        text += LocText(avatars == 1 ? "txtExclusiveAvatar" : "txtExclusiveAvatars", {std::to_string(avatars)}).Get();
    return text;
}

int BattlePass::PassEmote() {
    // `Rewards` has already turned an emote that the player got elsewhere into gems, so it no
    // longer matches. One that was claimed from this pass still does.
    for (const BattlePassRewardInfo& reward : Rewards())
        if (reward.premium == 1 && reward.Is("Emote")) return reward.Id();
    return -1;
}

bool BattlePass::IsOver() { return !SeasonCheck::SeasonActive() || UserData::Instance()->IsNewSeason(); }

bool BattlePass::IsOnSale() {
    constexpr int lastSeconds = 300;
    // With exactly 300 seconds left, the pass is already off sale.
    return !IsOver() && Calendar::SecondsUntil({SeasonCheck::seasonEndTimeTicks()}) > lastSeconds;
}

int BattlePass::FirstClaimableIndex() {
    const std::vector<BattlePassTier> tiers = Tiers();
    const auto first = std::ranges::find_if(tiers, &BattlePassTier::CanClaimAny);
    // If the first match is at index 2, this returns 3, which leaves 0 free to mean "none".
    return first == tiers.end() ? 0 : static_cast<int>(first - tiers.begin()) + 1;
}

int BattlePass::ClaimableCount() {
    int count = 0;
    // Each bool adds 0 or 1, so a tier with both rewards open counts twice.
    for (const BattlePassTier& tier : Tiers()) count += tier.CanClaim(false) + tier.CanClaim(true);
    return count;
}

int BattlePass::ClaimAll() {
    // This must remain a named variable. It then lasts until the function returns and covers all
    // the claims, whereas a temporary would end on this line.
    const Chests::SkipChestOpening together;
    int claimed = 0;
    // The list is built once, before the first claim, while `CanClaim` reads the player's record
    // again for each reward.
    for (const BattlePassTier& tier : Tiers())
        // A reward that can't be granted remains open, and doesn't block the others.
        for (const bool premium : {false, true})
            if (tier.CanClaim(premium))
                claimed += UserData::Instance()->RequestBattlePassReward(*tier.Reward(premium), premium, tier.tier);
    return claimed;
}

Price BattlePass::TierPrice() {
    constexpr int outOfReach = 99'999'999;
    // A catalog without rewards has no tier to sell, so its own price isn't used.
    return Price::Gems(UserData::SeasonPass().rewards.empty() ? outOfReach : PassData().unlockTierPrice);
}

bool BattlePass::PurchaseUnlockTier() {
    if (IsOver()) return false;
    // The price is read once, so the report names the amount that was asked for. The tier is
    // unlocked only after the payment succeeded, but failed attempts are reported, too.
    const Price price = TierPrice();
    const bool isPaid = Pay(price);
    if (isPaid) UserData::Instance()->UnlockNextTier();
    Report::PassTierPurchase(price.amount, isPaid);
    return isPaid;
}

bool BattlePass::IsAccumulatingBank(bool checkVip) {
    const UserData& player = *UserData::Instance();
    // Uses the catalog's count instead of the size of `Tiers`, which lacks tiers whose rewards
    // this game can't give. Otherwise the bank could start too early.
    return PassData().coinsPerBonusTier >= 1 && (!checkVip || player.IsBattlePassUnlocked()) &&
           player.BattlePassTier() >= UserData::SeasonPass().TierCount();
}
