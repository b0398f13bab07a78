#pragma once

#include "game/ui/shell/StandardMenuPage.h"
#include "game/ui/widgets/VrTabBar.h"

#include <optional>

class StandardMenuPageToggle;

/// The tab bar of the menu. Content decides which pages are live: the others lose their tab and what they hold.
class StandardMenuPageManager : public VrTabBar {
public:
    void ChangePage(StandardMenuPage page);
    /// The menu opens on this page next time, not on its usual one: who comes from an event's match goes on with
    /// events.
    static void QueuePageChange(StandardMenuPage page) { queuedPageChange = page; }

    /// The pages that content has switched off. None when its list can't be read.
    static std::vector<StandardMenuPage> ClosedPages();

    void OnCreate() override;
    void OnStart() override;

private:
    void CheckLivePages();
    void FollowLessons(engine::Scene&);
    void RemovePage(StandardMenuPage page);
    void ChooseFirstPage();
    void OnScrollToPage(int index);

    std::vector<engine::Ref<StandardMenuPageToggle>> pages; // the live ones, from left to right
    inline static std::optional<StandardMenuPage> queuedPageChange;
};
