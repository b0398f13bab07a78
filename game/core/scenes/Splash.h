#pragma once

#include "engine/scene/Component.h"

/// Shows the first picture while the next scene loads.
class Splash : public engine::Component {
public:
    std::string nextSceneName = "_preload";

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
