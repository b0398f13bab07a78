#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"

namespace TDCore {

/// Shows a price, with a line for each resource. The first child, a `UIObject`, is copied as often as needed.
class CostList : public engine::Component {
public:
    /// Shows amounts of the match's resources.
    void Show(const std::vector<float>& amounts);
    /// Shows an amount of the separate resource for abilities or perks.
    void ShowOwn(float amount);

    void Describe(engine::Fields& f) override;

private:
    void ShowLine(std::size_t line, const engine::Picture& icon, float amount);
    void KeepLines(std::size_t count);

    engine::Picture ownIcon{"Sprites/Icons/Spark"};
};

} // namespace TDCore
