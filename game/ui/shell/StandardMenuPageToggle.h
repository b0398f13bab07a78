#pragma once

#include "game/ui/framework/NbToggle.h"
#include "game/ui/shell/StandardMenuPage.h"

/// The tab of a menu page.
class StandardMenuPageToggle : public NbToggle {
public:
    StandardMenuPage toPage = StandardMenuPage::MainMenu;
    engine::Ref<engine::SceneObject> page; ///< The page that this tab opens.

    void Describe(engine::Fields& f) override;
};
