#pragma once

#include "engine/scene/Layout.h"
#include "game/ui/framework/NbWindow.h"

class CountdownLabel;
class QuestContainer;
class QuestDisplayPrefab;
namespace engine {
class ScrollView;
}

/// The player's quests, in tabs. The rules are in `QuestManager`.
class QuestsWindow : public NbWindow {
public:
    static constexpr const char* layout = "quests/QuestsWindow";

    /// Raised when the window has been filled.
    inline static engine::Event<QuestsWindow&> OnOpened;
    /// For lessons: switches to the first quest whose reward can be collected, and returns its button, or nullptr if
    /// there is none. Prefers the tab `tabIndex`, if given.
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
    std::vector<engine::Ref<QuestDisplayPrefab>> displayedQuests; ///< Unused ones are inactive.
    engine::Ref<QuestContainer> selected;
    engine::RoutineHandle rebuilding;
    std::ptrdiff_t lockedQuests = 0;
};
