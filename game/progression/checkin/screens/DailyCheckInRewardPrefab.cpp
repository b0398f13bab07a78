/*
 * Fills the tile of one check-in day and passes its state to the shared reward display, so
 * SetRewardInfo has to run before UpdateState, which reads the stored gift and index.
 */
#include "game/progression/checkin/screens/DailyCheckInRewardPrefab.h"

#include "game/cards/chests/ChestType.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<DailyCheckInRewardPrefab> registeredDailyCheckInRewardPrefab;

void DailyCheckInRewardPrefab::SetRewardInfo(const DailyCheckInRewardInfo& info, int day) {
    gift = info;
    rewardIndex = day;
    const Parts parts(*object);
    // Days count from 0 in code and from 1 on screen.
    parts.Text("Day", {"txtCheckInDay", {std::to_string(day + 1)}});
    parts["Extra"].SetActive(info.rewardType == "Chest" &&
                             Chests::ParseChestType(info.rewardId) == Chests::ChestType::LegendaryChest);
}

void DailyCheckInRewardPrefab::UpdateState(bool isNextDay, bool hasDayCome) {
    isNext = isNextDay;
    // A reward can be collected only if it is the next one and its day has come.
    SetRewardDisplay(gift, UserData::Instance()->HasReceivedCheckInReward(gift.uniqueID), isNextDay && hasDayCome,
                     rewardIndex, true);
}
