#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

namespace engine {
class Label;
}

/// Up to seven cards of one side of the last match, with the sum of their ratings. Only the gallery shows it.
class PlayerLoadoutPrefab : public engine::Component {
public:
    bool isPlayer = true;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    /// Before any match, the player's side is his selected deck.
    std::vector<int> CardIds() const;

    std::vector<engine::Ref<engine::SceneObject>> cardContainers;
    engine::Ref<engine::Label> overallValue;
    engine::TemplateName playerPrefab;
};
