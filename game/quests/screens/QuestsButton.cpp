// The quests in the menu: the button on the home page, its badges, and the checks that add new quests.

#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/Option.h"
#include "game/core/texts/LocText.h"
#include "game/core/time/Calendar.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/quests/QuestManager.h"
#include "game/quests/screens/QuestIcons.h"
#include "game/quests/screens/QuestsWindow.h"
#include "game/stats/GameStatTracker.h"
#include "game/stats/QuestActions.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"

/// Shows the quest that is closest to completion. Long-term goals only count once they are completed.
class QuestsButton : public engine::Component {
public:
    void OnCreate() override {
        const auto stale = [this](auto&&...) { isStale = true; };
        QuestManager::QuestsUpdated.Subscribe(this, stale);
        QuestManager::onQuestCompleted.Subscribe(this, stale);
        QuestActions::onDone.Subscribe(this, stale);
    }

    void OnLateUpdate() override {
        if (!std::exchange(isStale, false)) return;
        const auto share = [](const ActiveQuest& quest) {
            return quest.complete ? 2 : static_cast<double>(quest.questProgress) / std::max(quest.questTarget, 1);
        };
        const ActiveQuest* nearest = nullptr;
        for (ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests) {
            // A long-term goal that stays at 90 % for weeks would hide most other quests.
            const bool isFarOff = quest.questCategory == QuestCategory::Main && !quest.complete;
            if (quest.redeemed || isFarOff || quest.isPlaceholder || quest.IsLocked() || quest.IsHidden()) continue;
            if (nearest == nullptr || share(quest) > share(*nearest)) nearest = &quest;
        }
        const Parts parts(*object);
        parts.Picture(
            "Icon", engine::Picture(nearest && !nearest->complete ? IconOfQuest(nearest->questType) : "Icons/quests"));
        parts.Text("Title", nearest && nearest->complete ? "txtQuestDone" : "txtQuests");
        parts.Bar("Bar", nearest ? nearest->questProgress : 1, nearest ? nearest->questTarget : 1);
        if (!nearest || nearest->complete) parts.Text("Bar/Label", nearest ? "txtCollect" : "txtQuestComplete");
    }

private:
    bool isStale = true;
};

namespace {

const engine::Registered<QuestsButton> registeredQuestsButton;

bool AreQuestsOn() { return ArenaCatalog::Current().showQuests; }
const WindowSwitch questsSwitch(QuestsWindow::layout, &AreQuestsOn);

const BadgeSource questsWait(
    NotifyOption::QuestRedeemable, BadgeKind::Claim, [] { return QuestManager::Instance()->RedeemableCount(); },
    QuestManager::QuestsUpdated, QuestManager::onQuestCompleted);

void CheckQuestsOfMenu() {
    if (AreQuestsOn()) QuestManager::Instance()->CheckQuests();
}
const StartupCheck questsCheck{StartupCheck::Step::Quests, &CheckQuestsOfMenu};
const StartupCheck milestonesCheck{StartupCheck::Step::MilestoneQuests, &GameStatTracker::CheckMilestoneQuests};

const bool questsComeToAnOpenMenu = [] {
    QuestManager::onNewQuests.Subscribe([] { NotifiableBase::SetNotification(NotifyOption::Quests); });
    Calendar::onSecond.Subscribe([] {
        if (StandardUIController::MainMenuActive() && QuestManager::Available() &&
            QuestManager::Instance()->IsCheckDue())
            CheckQuestsOfMenu();
    });
    return true;
}();

// ---------------------------------------------------------------- testers

template <void (QuestTracker::*expire)()> void RenewQuests() {
    (QuestManager::Instance()->Tracker().*expire)();
    QuestManager::Instance()->CheckQuests();
}

void FinishOpenQuests() {
    for (ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests)
        if (!quest.IsLocked()) quest.AutoFinish();
    QuestManager::Instance()->CheckQuests();
}

void ForgetQuests() {
    QuestManager::Instance()->ClearQuestTracker();
    QuestManager::Instance()->CheckQuests();
}

/// Returns a text like "3 daily, 3 weekly (all collected), 27 others; new ones in 5 hours, 0 minutes, ...".
std::string DescribeQuests() {
    using enum QuestCategory;
    QuestTracker& held = QuestManager::Instance()->Tracker();
    const int daily = held.CountOf(Daily), weekly = held.CountOf(Weekly);
    return fmt::format(
        "{} daily{}, {} weekly{}, {} others; new ones in {}", daily, held.DailiesRedeemed() ? " (all collected)" : "",
        weekly, held.WeekliesRedeemed() ? " (all collected)" : "", std::ssize(held.activeQuests) - daily - weekly,
        QuestTime::DisplayTimeRemaining(held.nextDailyQuest.UpdateTimeRemaining(), true,
                                        {.seconds = true, .milliseconds = true}));
}

constexpr testers::Details withQuests{.needs = &StandardUIController::MainMenuActive};
const testers::Option heldQuestsOption{"Quests", "HeldQuests", &DescribeQuests, withQuests};
const testers::Action questActions[] = {
    {"Quests", "GetAllNewQuests", &RenewQuests<&QuestTracker::ExpireQuests>, withQuests},
    {"Quests", "ForgetQuests", &ForgetQuests, withQuests},
    {"Quests", "GetNewDailyQuests", &RenewQuests<&QuestTracker::ExpireDailyQuests>, withQuests},
    {"Quests", "GetNewWeeklyQuests", &RenewQuests<&QuestTracker::ExpireWeeklyQuests>, withQuests},
    {"Quests", "FinishOpenQuests", &FinishOpenQuests, withQuests}};

} // namespace
