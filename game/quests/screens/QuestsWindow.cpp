#include "game/quests/screens/QuestsWindow.h"

#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/core/texts/LocText.h"
#include "game/core/time/Calendar.h"
#include "game/progression/seasons/SeasonManager.h"
#include "game/quests/QuestManager.h"
#include "game/quests/QuestReports.h"
#include "game/quests/screens/QuestContainer.h"
#include "game/quests/screens/QuestDisplayPrefab.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<QuestsWindow> registeredQuestsWindow;

static bool HasRedeemable(const QuestContainer& tab) {
    return std::ranges::any_of(tab.Quests(), &ActiveQuest::IsRedeemable);
}

void QuestsWindow::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("questPrefab", questPrefab)("tileParent", tileParent)("list", list)("questRefreshTimer", questRefreshTimer);
}

void QuestsWindow::OnStart() {
    QuestManager& quests = *QuestManager::Instance();
    quests.VerifyClearQuests();
    quests.CheckQuests();
    NotifiableBase::SetNotification(NotifyOption::Quests, false);

    for (QuestContainer* tab : object->GetComponentsInChildren<QuestContainer>(true)) {
        questContainers.emplace_back(tab);
        tab->Refresh();
        tab->Toggle().onChanged.Subscribe(this, [this, tab](bool isOn) {
            if (isOn && selected != tab) Select(tab);
        });
    }
    for (const ActiveQuest& quest : quests.Tracker().activeQuests)
        if (std::ranges::none_of(questContainers, [&](const auto& tab) { return tab->Holds(quest.questCategory); }))
            engine::Log::Error("No container setup for {} quests", engine::NameOf(quest.questCategory));
    Select(TabToOpenOn());

    QuestManager::QuestsUpdated.Subscribe(this, &QuestsWindow::RefillTiles);
    QuestManager::RefreshDisplay.Subscribe(this, &QuestsWindow::RebuildSoon);
    Calendar::onSecond.Subscribe(this, &QuestsWindow::WatchLocks);
    Report::QuestsOpened();
    OnOpened(*this);
}

// ---------------------------------------------------------------- tabs

QuestContainer* QuestsWindow::FirstTab(bool (*test)(const QuestContainer&)) const {
    for (const auto& tab : questContainers)
        if (tab->IsSelectable() && test(*tab)) return tab.Get();
    return nullptr;
}

/// Returns the first tab with a reward to collect, or else the first with an uncollected quest, or else any tab.
QuestContainer* QuestsWindow::TabToOpenOn() const {
    if (QuestContainer* tab = FirstTab(&HasRedeemable)) return tab;
    const auto hasOpenOnes = [](const QuestContainer& tab) {
        return !std::ranges::all_of(tab.Quests(), &ActiveQuest::redeemed);
    };
    if (QuestContainer* tab = FirstTab(hasOpenOnes)) return tab;
    return FirstTab([](const QuestContainer&) { return true; });
}

void QuestsWindow::Select(QuestContainer* tab) {
    selected = tab;
    if (tab != nullptr) tab->Toggle().SetOn(true);
    PopulateActiveQuests();
    engine::LayoutQueue::ArrangeNow(*object); // so that the list knows its length
    list->SetNormalizedPosition(1, 1);
    LeadToFirstReward();
}

/// Scrolls to the first reward, which may be below a whole screen of other quests.
void QuestsWindow::LeadToFirstReward() {
    const auto waits = [](const auto& tile) {
        return tile->IsActive() && QuestManager::Instance()->CompletedQuestWithID(tile->QuestID());
    };
    const auto first = std::ranges::find_if(displayedQuests, waits);
    if (first == displayedQuests.end()) return;
    engine::LayoutQueue::ArrangeNow(*object);
    const engine::Rect place = engine::RectTransform::Of(*(*first)->object).ScreenRect();
    const engine::Rect view = list->Viewport().ScreenRect();
    if (place.min.y >= view.min.y && place.max.y <= view.max.y) return;
    const float rise = (view.max.y - place.max.y) * list->Viewport().Height() / view.Size().y;
    const float share = rise / std::max(list->ScrollableLength().y, 1.0f);
    list->SetNormalizedPosition(1, std::clamp(list->NormalizedPosition().y - share, 0.0f, 1.0f));
}

void QuestsWindow::ShowRefreshTimer() {
    QuestTracker& tracker = QuestManager::Instance()->Tracker();
    QuestTime* period = !selected                                ? nullptr
                        : selected->Holds(QuestCategory::Daily)  ? &tracker.nextDailyQuest
                        : selected->Holds(QuestCategory::Weekly) ? &tracker.nextWeeklyQuest
                                                                 : nullptr;
    const bool endsWithSeason = selected && selected->week > 0;
    questRefreshTimer->object->SetActive(period != nullptr || endsWithSeason);
    questRefreshTimer->write = [endsWithSeason](double seconds) {
        return endsWithSeason ? WriteCountdown(seconds, CountdownFormat::CustomWithDays)
                              : QuestTime::DisplayTimeRemaining(seconds, true, {});
    };
    questRefreshTimer->CountTo(period ? period->End() : engine::DateTime{SeasonManager::GetSeasonEndTimeTicks()});
}

// ---------------------------------------------------------------- tiles

void QuestsWindow::PopulateActiveQuests() {
    const std::vector<ActiveQuest*> quests = selected ? selected->Quests() : std::vector<ActiveQuest*>();
    while (displayedQuests.size() < quests.size())
        displayedQuests.emplace_back(
            engine::Instantiate(*questPrefab, tileParent.Get())->GetComponent<QuestDisplayPrefab>());
    for (std::size_t i = 0; i < displayedQuests.size(); ++i) {
        QuestDisplayPrefab& tile = *displayedQuests[i];
        tile.object->SetActive(i < quests.size());
        if (i < quests.size()) tile.SetQuestDisplay(*quests[i], tile.TrackingID() != quests[i]->trackingID);
    }
    ShowRefreshTimer();
}

/// Updates the tiles without moving them. A tile whose quest has just been removed also stays, so that the player sees
/// its check mark appear.
void QuestsWindow::RefillTiles() {
    for (const auto& tab : questContainers) tab->Refresh();
    for (const auto& tile : displayedQuests)
        if (ActiveQuest* quest = QuestManager::Instance()->Tracker().Find(tile->QuestID()); quest && tile->IsActive())
            tile->SetQuestDisplay(*quest, tile->TrackingID() != quest->trackingID);
}

void QuestsWindow::RebuildSoon() {
    constexpr double secondsOfStamp = 0.41;
    rebuilding.Stop();
    rebuilding = CallLaterInRealTime(secondsOfStamp, [this] {
        for (const auto& tab : questContainers) tab->Refresh();
        if (!selected || !selected->IsSelectable()) return Select(TabToOpenOn());
        PopulateActiveQuests();
        LeadToFirstReward();
    });
}

void QuestsWindow::WatchLocks() {
    const auto locked = std::ranges::count_if(QuestManager::Instance()->Tracker().activeQuests,
                                              [](ActiveQuest& quest) { return quest.IsLocked() || quest.IsHidden(); });
    if (std::exchange(lockedQuests, locked) > locked) RebuildSoon();
}

engine::SceneObject* QuestsWindow::ShowFirstRedeemButton(std::optional<int> tabIndex) {
    QuestContainer* tab = FirstTab(&HasRedeemable);
    if (tab == nullptr) return nullptr;
    if (tabIndex) {
        const auto last = static_cast<int>(questContainers.size()) - 1;
        QuestContainer* named = questContainers[std::clamp(*tabIndex, 0, last)].Get();
        if (named->IsSelectable() && HasRedeemable(*named)) tab = named;
    }
    if (selected != tab) Select(tab);
    for (const auto& tile : displayedQuests)
        if (QuestManager::Instance()->CompletedQuestWithID(tile->QuestID())) return &tile->RedeemButton();
    return nullptr;
}
