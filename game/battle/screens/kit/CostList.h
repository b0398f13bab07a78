#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"

namespace TDCore {

/// A price, as a line for each resource. Its first child, a `UIObject`, is copied as often as needed.
class CostList : public engine::Component {
public:
    /// In the resources of the match.
    void Show(const std::vector<float>& amounts);
    /// In the one resource that perks or abilities have to themselves.
    void ShowOwn(float amount);

    void Describe(engine::Fields& f) override;

private:
    void ShowLine(std::size_t line, const engine::Picture& icon, float amount);
    void KeepLines(std::size_t count);

    engine::Picture ownIcon{"Sprites/Icons/Spark"};
};

} // namespace TDCore
