#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

namespace TDCore {

class UnitTower;

/// The row of one side's cards. It appears when the match is ready.
class PerkButtonList : public engine::Component {
public:
    /// Shows the cards of these towers. Tutorials can use this to show other cards than the deck's.
    void Show(std::span<const UnitTower* const> towers);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    void Initialize();

    bool isPlayer = true;
    engine::TemplateName button;
};

} // namespace TDCore
