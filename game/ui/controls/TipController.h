#pragma once

#include "engine/scene/Component.h"

/// Shows one of several tips, starting with a random one. After the last tip comes the first again.
class TipController : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> tips;

    void NextTip() { Show(currentTip + 1); }
    void PrevTip() { Show(currentTip - 1); }

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void Show(int tip);

    int currentTip = 0;
};
