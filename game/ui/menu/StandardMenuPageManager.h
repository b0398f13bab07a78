#pragma once

#include "game/ui/menu/StandardMenuPage.h"
#include "game/ui/widgets/VrTabBar.h"

class StandardMenuPageToggle;

/// The tab bar of the menu. Content decides which pages are live: the others lose their tab and what they hold.
class StandardMenuPageManager : public VrTabBar {
public:
    void ChangePage(StandardMenuPage page);

    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;

private:
    void CheckLivePages();
    void OnScrollToPage(int index);

    std::vector<engine::Ref<StandardMenuPageToggle>> pages; // the live ones, from left to right
};
