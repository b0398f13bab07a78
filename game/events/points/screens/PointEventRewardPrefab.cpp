/*
 * Fills a reward's tile from an event and requests the reward when the player claims it. The tile
 * keeps its own copy of the event, so a later claim uses the same list of rewards as the display.
 */
#include "game/events/points/screens/PointEventRewardPrefab.h"

#include "game/cards/chests/ChestType.h"
#include "game/ui/kit/ClaimMarks.h"

static const engine::Registered<PointEventRewardPrefab> registeredPointEventRewardPrefab;

void PointEventRewardPrefab::SetRewardInfo(const PointEventInfoHandler& ofEvent, int index) {
    event = ofEvent;
    const PointEventRewardInfo& reward = event->Rewards().at(index);
    // Compares addresses, so the reward must come from this tile's copy of the event and not from
    // `ofEvent`.
    isNext = &reward == event->NextReward();
    GetComponent<ClaimMarks>()->SetPremium(reward.Is("Emote"));
    SetRewardDisplay(reward, event->IsClaimed(reward), event->Points() >= reward.points, index, true);
}

void PointEventRewardPrefab::SetChestDisplay(Chests::ChestType chestType) {
    BaseRewardPrefab::SetChestDisplay(chestType);
    GetComponent<ClaimMarks>()->SetPremium(chestType == Chests::ChestType::LegendaryChest);
}

bool PointEventRewardPrefab::RewardRequestHandler() {
    const PointEventInfoHandler claiming = *event; // copied, because claiming may refill this tile
    return claiming.RequestReward(claiming.Rewards().at(rewardIndex).uniqueID);
}
