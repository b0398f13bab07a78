#include "game/progression/chests/screens/home/DailyChestProgression.h"

#include "engine/ui/Label.h"
#include "game/battle/match/stakes/ChestCycle.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/CountdownText.h"
#include "game/core/texts/LocText.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/screens/home/DailyChestProgressItem.h"

static const engine::Registered<DailyChestProgression> registeredDailyChestProgression;

constexpr int maxShown = 5; // the row has no space for more

void DailyChestProgression::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rewardPrefab", rewardPrefab)("row", row)("invitation", invitation);
    f("timerContainer", timerContainer)("timerText", timerText);
}

void DailyChestProgression::OnStart() {
    ChestSaveContainer::OnSlotsChanged.Subscribe(this, &DailyChestProgression::UpdateVisuals);
    UpdateVisuals();
}

void DailyChestProgression::OnUpdate() {
    if (ChestSaveContainer::CheckForDailyChestReset()) UpdateVisuals();
    if (!timerContainer->IsActive()) return;
    const std::int64_t seconds = (ChestSaveContainer::NextDailyChestResetTicks() - NbGameManager::GetUtcNowTicks()) /
                                 engine::Clock::ticksPerSecond;
    const std::string time = WriteCountdown(seconds, CountdownFormat::HoursOrMinutes);
    timerText->SetText(LocText("txtMoreChestsIn", {time}).Get());
}

void DailyChestProgression::UpdateVisuals() {
    const int allowed = NbGameManager::settings.dailyChestUnlocks, opened = ChestSaveContainer::ChestUnlocksToday();
    const int shown = std::min(allowed, maxShown);
    // Also show the chest after the next one.
    const int first = std::clamp(opened - shown + 2, 0, allowed - shown);
    while (std::ssize(items) < shown)
        items.push_back(engine::Instantiate(*rewardPrefab, row.Get())->GetComponent<DailyChestProgressItem>());

    std::vector<Chests::ChestType> coming; // chests that already wait in the slots come first
    for (const ChestSlotInfo& slot : ChestSaveContainer::Instance()->Slots())
        if (!slot.IsEmpty()) coming.push_back(slot.chestId);
    for (int later = 0; std::ssize(coming) < allowed; ++later) coming.push_back(ChestCycle::Upcoming(later));

    for (int i = 0; i < shown; ++i)
        if (const int later = first + i - opened; later < 0) items[i]->SetClaimed();
        else items[i]->SetComing(coming[later], later == 0);
    invitation->SetActive(opened < allowed);
    timerContainer->SetActive(opened >= allowed);
}
