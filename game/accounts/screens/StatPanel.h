#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Image.h"

/// Shows named values in boxes, with a line chart below.
class StatPanel : public engine::Component {
public:
    using Pair = std::pair<std::string /*name*/, std::string /*value*/>;
    /// Hides the chart if `values` is empty.
    void Init(const engine::Picture& icon, const std::string& title, const std::vector<Pair>& pairs,
              const std::vector<float>& values);

    void Describe(engine::Fields& f) override;

private:
    void ShowBoxes(const std::vector<Pair>& pairs);
    void ShowChart(const std::vector<float>& values);

    engine::TemplateName statBoxPrefab;
    engine::Ref<engine::SceneObject> statBoxContainer, chartContainer, chart;
    glm::vec2 chartSize{760, 300};
};
