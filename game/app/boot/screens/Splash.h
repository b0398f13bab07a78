#pragma once

#include "engine/scene/Component.h"

/// The first screen, shown while the next one loads.
class Splash : public engine::Component {
public:
    std::string nextSceneName = "_preload";

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
