/*
 * Fills a reward's row in two passes. SetDisplay writes the name, the picture's size and the claim
 * handler once, and UpdateDisplay recolors the plate and rewrites the status line whenever
 * progress changes. A tap on the tile goes through the window, which claims everything that is
 * waiting and then updates all rows.
 */
#include "game/progression/road/screens/ArenaRoadSectionReward.h"

#include "engine/ui/RectTransform.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/road/screens/ArenaRoad.h"
#include "game/progression/road/screens/ArenaRoadRewardVis.h"
#include "game/progression/road/screens/RoadTexts.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<ArenaRoadSectionReward> registeredArenaRoadSectionReward;

void ArenaRoadSectionReward::SetDisplay() {
    const Parts parts(*object);
    const TrophyRewardInfo& reward = *sectionInfo.trophyRewardInfo;
    const RewardLook look = RewardLook::Of(reward).value_or(RewardLook());
    // A rarity combined with a negative ID means that the card isn't fixed yet, so the title wraps
    // the name in a text for random cards.
    const bool isRandomCard = !look.rarity.empty() && reward.Id() < 0;
    parts.Text("Title", isRandomCard ? LocText("txtRoadRandomCard", {look.name.Get()}) : look.name);
    if (look.icon.empty())
        parts.Get<engine::RectTransform>("Lane0/Tile/Picture").Fill(12, 12, 12, 12); // the picture fills the tile
    // An empty text clears the label when the upgrade road is off.
    parts.Text("Upgrade",
               LocText::Final(ArenaRoadData::UsesUpgradeRoad() ? fmt::format("{}%", sectionInfo.upgradeLevel) : ""));
    parts["Again"].SetActive(sectionInfo.trophy > SeasonRollover::trophyResetLevel);
    // Captures a copy of the Ref instead of this row, so the handler doesn't depend on the row
    // itself.
    parts.Get<ArenaRoadRewardVis>("Lane0/Tile").rewardHandler = [window = arenaRoad] {
        return window->OnRewardBtnClicked();
    };
}

void ArenaRoadSectionReward::UpdateDisplay(bool isNext) {
    const Parts parts(*object);
    const TrophyRewardInfo& reward = *sectionInfo.trophyRewardInfo;
    auto& tile = parts.Get<ArenaRoadRewardVis>("Lane0/Tile");
    // Set before SetRewardInfo, which refreshes the tile.
    tile.isNext = isNext;
    tile.SetRewardInfo(reward, ArenaRoadData::IsReceivable(reward));

    const bool isReceived = UserData::Instance()->HasReceivedReward(reward.uniqueID);
    const bool isClaimable = ArenaRoadData::IsClaimable(reward);
    // Received is tested first, here and in the text below, so a collected reward never looks
    // claimable.
    parts.Picture("Plate", engine::Picture(isReceived              ? "UI/panel_inset"
                                           : isNext || isClaimable ? "UI/panel_light"
                                                                   : "UI/panel"));
    parts.Text("Text", isReceived    ? "txtRoadCollected"
                       : isClaimable ? "txtRoadTapToCollect"
                                     : RoadTexts::Missing(sectionInfo));
}
