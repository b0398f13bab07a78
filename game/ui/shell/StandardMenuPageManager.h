#pragma once

#include "game/ui/shell/StandardMenuPage.h"
#include "game/ui/widgets/VrTabBar.h"

#include <optional>

class StandardMenuPageToggle;

/// The tab bar of the menu. Content and lessons can switch pages off, which removes them together with their tabs.
class StandardMenuPageManager : public VrTabBar {
public:
    void ChangePage(StandardMenuPage page);
    /// Makes the menu start on `page` the next time it opens, instead of on the usual page. For example, players who
    /// return from an event's match see the events again.
    static void QueuePageChange(StandardMenuPage page) { queuedPageChange = page; }

    /// Returns the pages that content has switched off, or none if the list can't be read.
    static std::vector<StandardMenuPage> ClosedPages();

    void OnCreate() override;
    void OnStart() override;

private:
    void CheckLivePages();
    void FollowLessons(engine::Scene&);
    void RemovePage(StandardMenuPage page);
    void ChooseFirstPage();
    void OnScrollToPage(int index);

    std::vector<engine::Ref<StandardMenuPageToggle>> pages; // the live pages, from left to right
    inline static std::optional<StandardMenuPage> queuedPageChange;
};
