#pragma once

#include "engine/scene/Component.h"
#include "game/quests/Quest.h"

struct ActiveQuest;
namespace engine {
class Toggle;
}

/// A tab in the quests window.
class QuestContainer : public engine::Component {
public:
    std::vector<QuestCategory> questCategories;
    int week = 0; ///< The week of the season, from 1, or 0 for other quests.

    bool Holds(QuestCategory category) const;
    /// Returns the quests that can be shown. The pointers are valid until the list changes.
    std::vector<ActiveQuest*> Quests() const;
    /// Hides the tab if it is empty or switched off, locks it if all its quests are locked, and updates its badge.
    void Refresh();
    bool IsSelectable() const { return object->IsActiveSelf() && !isLocked; }
    engine::Toggle& Toggle() const;

    void Describe(engine::Fields& f) override;

private:
    void ToastQuestUnlockTime();

    bool isLocked = false;
};
