/*
 * Declares a component that builds its avatar tiles once, when it starts, and resets the scroll
 * position each time it's enabled.
 */
#pragma once

#include "engine/scene/Layout.h"
#include "engine/ui/widgets/ScrollView.h"

/// The grid of avatars from which the player chooses.
class AvatarWindow : public engine::Component {
public:
    void PopulateContainer();

    void Describe(engine::Fields& f) override;
    void OnStart() override { PopulateContainer(); }
    void OnEnable() override { scrollRect->SetNormalizedPosition(1, 1); }

private:
    engine::Ref<engine::SceneObject> avatarsGridContainer;
    engine::TemplateName avatarPrefab;
    engine::Ref<engine::ScrollView> scrollRect;
};
