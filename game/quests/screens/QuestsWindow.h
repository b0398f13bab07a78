#pragma once

#include "engine/scene/Layout.h"
#include "game/ui/framework/NbWindow.h"

class CountdownLabel;
class QuestContainer;
class QuestDisplayPrefab;
namespace engine {
class ScrollView;
}

/// The player's quests, in tabs. It owns nothing of them: it shows what `QuestManager` holds.
class QuestsWindow : public NbWindow {
public:
    static constexpr const char* layout = "quests/QuestsWindow";

    /// It is filled, and about to grow into view.
    inline static engine::Event<QuestsWindow&> OnOpened;
    /// For a lesson: turns to the first quest that can be collected, and answers its button. None when there is none.
    /// A tab that is named goes first.
    engine::SceneObject* ShowFirstRedeemButton(std::optional<int> tabIndex = {});

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    QuestContainer* FirstTab(bool (*test)(const QuestContainer&)) const;
    QuestContainer* TabToOpenOn() const;
    void Select(QuestContainer* tab);
    void LeadToFirstReward();
    void PopulateActiveQuests();
    void RefillTiles();
    void RebuildSoon();
    void WatchLocks();
    void ShowRefreshTimer();

    engine::TemplateName questPrefab;
    engine::Ref<engine::SceneObject> tileParent;
    engine::Ref<engine::ScrollView> list;
    engine::Ref<CountdownLabel> questRefreshTimer;
    std::vector<engine::Ref<QuestContainer>> questContainers;
    std::vector<engine::Ref<QuestDisplayPrefab>> displayedQuests; ///< Those that a tab doesn't need are parked.
    engine::Ref<QuestContainer> selected;
    engine::RoutineHandle rebuilding;
    std::ptrdiff_t lockedQuests = 0;
};
