#include "game/progression/checkin/screens/DailyCheckInController.h"

#include "engine/scene/Layout.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/checkin/CheckInReports.h"
#include "game/progression/checkin/screens/DailyCheckInRewardPrefab.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<DailyCheckInController> registeredDailyCheckInController;

void DailyCheckInController::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("rewardContainer", rewardContainer).Method("Collect", this, &DailyCheckInController::Collect);
}

void DailyCheckInController::OnCreate() {
    NbWindow::OnCreate();
    constexpr int daysOfAWeek = 7;
    const auto gifts = DailyCheckInRewardsHandler::Gifts();
    engine::SceneObject* week = nullptr;
    for (int day = 0; day < std::ssize(gifts); ++day) {
        if (day % daysOfAWeek == 0)
            week = engine::Instantiate(engine::Layout::Template("checkin/Week"), rewardContainer.Get());
        const bool endsWeek = day % daysOfAWeek == daysOfAWeek - 1;
        engine::SceneObject& tile =
            *engine::Instantiate(engine::Layout::Template(endsWeek ? "checkin/LastDay" : "checkin/Day"),
                                 endsWeek ? week : week->Find("Days"));
        tile.name = "Day" + std::to_string(day + 1);
        tiles.emplace_back(tile.GetComponent<DailyCheckInRewardPrefab>());
        tiles.back()->SetRewardInfo(gifts[day], day);
        tiles.back()->OnClaimed.Subscribe(this, &DailyCheckInController::UpdateDisplay);
    }
    Parts(*object).Text("Frame/Content/Welcome/Description", {"txtCheckInDescription", {std::to_string(gifts.size())}});
    Calendar::onNewDay.Subscribe(this, &DailyCheckInController::UpdateDisplay);
    UserData::OnNewSeason.Subscribe(this, &DailyCheckInController::UpdateDisplay);
    UpdateDisplay();
}

void DailyCheckInController::OnStart() {
    const std::optional<int> day = DailyCheckInRewardsHandler::NextDay();
    if (!day) return;
    Report::CheckInOpened(*day);
    engine::LayoutQueue::ArrangeNow(*object);
    ExtensionMethods::ScrollToCenter(*rewardContainer->GetComponentInParent<engine::ScrollView>(),
                                     engine::RectTransform::Of(*tiles.at(*day)->object), 1);
}

void DailyCheckInController::UpdateDisplay() {
    std::optional<int> next = DailyCheckInRewardsHandler::NextDay();
    const bool isAvailable = DailyCheckInRewardsHandler::IsDailyRewardAvailable();
    // On a season's last day, the next gift is Day 1 again, whose tile still looks claimed.
    if (!isAvailable && Calendar::NextDay() == Calendar::NextSeason()) next.reset();
    for (int day = 0; day < std::ssize(tiles); ++day) tiles[day]->UpdateState(day == next, isAvailable);

    const Parts footer(*object, "Frame/Content/Footer");
    footer["Collect"].SetActive(isAvailable);
    footer["Wait"].SetActive(!isAvailable);
    footer.Get<CountdownLabel>("Wait/Time").CountTo(next ? Calendar::NextDay() : Calendar::NextSeason());
}

void DailyCheckInController::Collect() {
    if (const std::optional<int> day = DailyCheckInRewardsHandler::NextDay()) tiles.at(*day)->RedeemButtonClick();
}
