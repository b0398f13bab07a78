#include "game/progression/chests/screens/home/GoalChest.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/texts/LocText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/GoalChests.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/progression/chests/screens/ChestTexts.h"

static const engine::Registered<GoalChest> registeredGoalChest;

void GoalChest::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("button", button)("chestImage", chestImage)("goalChestText", goalChestText);
    f("progressBar", progressBar)("progressText", progressText)("progressCompleteImage", progressCompleteImage);
    f.Method("ClickChest", this, &GoalChest::ClickChest);
}

void GoalChest::OnEnable() {
    UserData::OnGoalProgressChange.Subscribe(this, &GoalChest::UpdateGoalDisplay);
    UpdateGoalDisplay(GoalChests::Tickets());
}

void GoalChest::OnDisable() { UserData::OnGoalProgressChange.Unsubscribe(this); }

void GoalChest::OnUpdate() {
    if (isResting) ShowRest();
}

void GoalChest::UpdateGoalDisplay(int tickets) {
    const int target = Chests::GetGoalChestInfo().chestTarget;
    progressBar->SetValueSilently(static_cast<float>(std::min(tickets, target)) / static_cast<float>(target));
    progressText->SetText(fmt::format("{}/{}", tickets, target));
    ShowRest();
}

void GoalChest::ShowRest() {
    const int seconds = GoalChests::SecondsOfRest();
    isResting = seconds > 0;
    button->SetInteractable(!isResting);
    chestImage->color = isResting ? engine::Color{0, 0, 0, 1} : engine::Color();
    progressCompleteImage->SetActive(!isResting && GoalChests::RedeemableChests() > 0);
    const std::string time = seconds >= 60 && seconds < 3600 ? fmt::format("{}m, {}s", seconds / 60, seconds % 60)
                                                             : ChestTexts::Time(seconds);
    goalChestText->SetText(isResting ? LocText("txtNextIn", {time}).Get() : Chests::GetGoalChestInfo().ChestName());
}

void GoalChest::ClickChest() {
    if (const ChestInfo* chest = Chests::GetChestInfo(Chests::ChestType::GoalChest, UserData::Instance()->Arena()))
        ChestPurchaseWindow::Open().Initialize(*chest, 0, false, false, Chests::ChestOrigin::GoalChest);
}
