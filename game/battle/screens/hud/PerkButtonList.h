#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

namespace TDCore {

/// The row of one side's cards, which arrives when the match is ready.
class PerkButtonList : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    void Initialize();

    bool isPlayer = true;
    engine::TemplateName button;
};

} // namespace TDCore
