#pragma once

#include "engine/scene/Component.h"
#include "game/quests/Quest.h"

struct ActiveQuest;
namespace engine {
class Toggle;
}

/// A tab of the quests' window.
class QuestContainer : public engine::Component {
public:
    std::vector<QuestCategory> questCategories;
    int week = 0; ///< Of the season, from 1.

    bool Holds(QuestCategory category) const;
    /// Those that may be shown. Valid until the list changes.
    std::vector<ActiveQuest*> Quests() const;
    /// Hides the tab when it is empty, locks it when all its quests are, and lights its dot.
    void Refresh();
    bool IsSelectable() const { return object->IsActiveSelf() && !isLocked; }
    engine::Toggle& Toggle() const;

    void Describe(engine::Fields& f) override;

private:
    void ToastQuestUnlockTime();

    bool isLocked = false;
};
