#include "game/pass/screens/BattlePassFeatureBar.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/chests/ChestType.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/LocText.h"
#include "game/goods/RewardKind.h"
#include "game/pass/BattlePass.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/effects/PopIn.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<BattlePassFeatureBar> registeredBattlePassFeatureBar;

static std::string NameOfFeature(const BattlePassRewardInfo& reward) {
    for (const auto& [kind, icon] : {std::pair("Gems", 0), {"Coins", 1}, {"EventTicket", 12}})
        if (reward.Is(kind)) return fmt::format("x{} <sprite={}>", reward.amount, icon);
    if (reward.Is("Emote")) return LocText("txtNewEmote").Get();
    if (reward.Is("Avatar")) return LocText("txtNewAvatar").Get();
    if (const auto chest = Chests::ParseChestType(reward.rewardId); chest && reward.Is("Chest"))
        return Chests::GetChestNameFromType(*chest);
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(reward.Id());
    return card != nullptr ? fmt::format("x{} {}", reward.amount, card->Name()) : std::string();
}

void BattlePassFeatureBar::UpdateFeatureBar(const std::vector<BattlePassTier>& tiers, int tierInView) {
    const UserData& player = *UserData::Instance();
    const auto next = std::ranges::find_if(tiers, [&](const BattlePassTier& tier) {
        return tier.tier > tierInView && tier.premiumReward && tier.premiumReward->feature;
    });
    const bool offersPass = player.HasHitBattlePassDailyLimit();
    object->SetActive(player.BattlePassTier() < UserData::SeasonPass().TierCount() &&
                      (offersPass || next != tiers.end()));
    const int before = std::exchange(shownTier, object->IsActiveSelf() && !offersPass ? next->tier : -1);
    if (!object->IsActiveSelf()) return;

    const Parts parts(*object);
    if (offersPass) {
        parts.Picture("Picture", engine::Picture("Icons/battle_pass"));
        parts.Text("Text", LocText::Final(LocText("KorvanePassUnlimitedHearts").Get() + "  <sprite=13>"));
    } else if (shownTier != before) {
        const BattlePassRewardInfo& reward = *next->premiumReward;
        const auto look = RewardLook::Of(reward);
        parts.Picture("Picture", engine::Picture(!look || look->picture.empty()
                                                     ? fmt::format("Sprites/Players/Tower_{}", std::max(reward.Id(), 0))
                                                     : look->picture));
        parts.Text("Text", LocText::Final(
                               fmt::format("{} {}: {}", LocText("txtTier").Get(), shownTier, NameOfFeature(reward))));
        parts.Get<PopIn>("Picture").Play();
    }
}
