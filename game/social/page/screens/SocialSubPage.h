#pragma once

#include "engine/scene/Component.h"

/// Shows an overview, or one of the pages that it leads to.
class SocialSubPage : public engine::Component {
public:
    /// Shows the page whose object has this name, or the overview if the name is empty.
    void ShowPage(std::string page);
    void ShowTopLevel() { ShowPage({}); }

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> topPage;
    std::vector<engine::Ref<engine::SceneObject>> childPages;
};
