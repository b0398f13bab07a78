#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

namespace engine {
class Label;
}

/// Shows up to seven cards of one side of the last match, with the sum of their ratings. Only the testers' gallery uses
/// it.
class PlayerLoadoutPrefab : public engine::Component {
public:
    bool isPlayer = true;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    /// Returns the selected deck for the player's side if there hasn't been a match yet.
    std::vector<int> CardIds() const;

    std::vector<engine::Ref<engine::SceneObject>> cardContainers;
    engine::Ref<engine::Label> overallValue;
    engine::TemplateName playerPrefab;
};
