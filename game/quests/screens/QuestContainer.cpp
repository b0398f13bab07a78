#include "game/quests/screens/QuestContainer.h"

#include "engine/ui/widgets/Toggle.h"
#include "game/quests/QuestManager.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<QuestContainer> registeredQuestContainer;

void QuestContainer::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("questCategories", questCategories)("week", week);
    f.Method("ToastQuestUnlockTime", this, &QuestContainer::ToastQuestUnlockTime);
}

engine::Toggle& QuestContainer::Toggle() const { return *GetComponent<engine::Toggle>(); }
bool QuestContainer::Holds(QuestCategory category) const { return std::ranges::count(questCategories, category) > 0; }

std::vector<ActiveQuest*> QuestContainer::Quests() const {
    std::vector<ActiveQuest*> quests;
    for (ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests)
        if (Holds(quest.questCategory) && !quest.IsHidden()) quests.push_back(&quest);
    return quests;
}

void QuestContainer::Refresh() {
    const std::vector<ActiveQuest*> quests = Quests();
    object->SetActive(!quests.empty() && (QuestManager::Instance()->WeeklyEnabled() || !Holds(QuestCategory::Weekly)));
    isLocked = std::ranges::all_of(quests, &ActiveQuest::IsLocked);
    const Parts parts(*object);
    parts["Lock"].SetActive(isLocked);
    parts["Cover"].SetActive(isLocked); // takes the tab's taps
    NotifiableBase::ShowBadge(parts["Waiting"], BadgeKind::Claim,
                              static_cast<int>(std::ranges::count_if(quests, &ActiveQuest::IsRedeemable)));
}

void QuestContainer::ToastQuestUnlockTime() {
    ToasterManager::Toast({"txtMoreQuestsIn", {QuestManager::Instance()->GetTimeUntilWeeklyQuest(week)}});
}
