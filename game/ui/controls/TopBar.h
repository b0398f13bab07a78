#pragma once

#include "engine/scene/Component.h"

/// A bar that shows the player's trophies, but not their experience level.
class TopBar : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ExperienceLevel, TrophyLevel;

    void Describe(engine::Fields& f) override;
    void OnCreate() override { ExperienceLevel->SetActive(false); }
};
