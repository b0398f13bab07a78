#include "game/accounts/screens/StatPanel.h"

#include "engine/text/Look.h"
#include "game/ui/kit/Parts.h"

#include <glm/gtc/constants.hpp>

static const engine::Registered<StatPanel> registeredStatPanel;

void StatPanel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("statBoxPrefab", statBoxPrefab)("statBoxContainer", statBoxContainer);
    f("chartContainer", chartContainer)("chart", chart)("chartSize", chartSize);
}

void StatPanel::Init(const engine::Picture& icon, const std::string& title, const std::vector<Pair>& pairs,
                     const std::vector<float>& values) {
    Parts(*object).Picture("Icon", icon);
    Parts(*object).Text("Heading", LocText::Final(title));
    ShowBoxes(pairs);
    chartContainer->SetActive(!values.empty());
    if (!values.empty()) ShowChart(values);
}

void StatPanel::ShowBoxes(const std::vector<Pair>& pairs) {
    while (statBoxContainer->Children().size() < pairs.size())
        engine::Instantiate(*statBoxPrefab, statBoxContainer.Get());
    for (std::size_t i = 0; engine::SceneObject * box : statBoxContainer->Children()) {
        box->SetActive(i < pairs.size());
        if (i == pairs.size()) continue;
        Parts(*box).Text("Name", LocText::Final(pairs[i].first));
        Parts(*box).Text("Value", LocText::Final(pairs[i++].second));
    }
}

void StatPanel::ShowChart(const std::vector<float>& values) {
    constexpr float thickness = 8, pointSize = 20, asGoodAsZero = 0.001f;
    while (!chart->Children().empty()) engine::Destroy(chart->Children().back());
    const auto draw = [this](glm::vec2 middle, glm::vec2 size, float angle, const char* color) {
        engine::SceneObject& mark = *engine::SceneObject::Create("Mark", chart.Get());
        mark.AddComponent<engine::Image>()->color = engine::Look::ColorNamed(color);
        engine::RectTransform& place = engine::RectTransform::Of(mark);
        place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        place.SetSizeDelta(size);
        place.SetAnchoredPosition(middle - chartSize / 2.0f);
        mark.transform.SetLocalRotation(glm::angleAxis(angle, glm::vec3(0, 0, 1)));
    };

    const float highest = std::ranges::max(values);
    const float step = highest < asGoodAsZero ? 0 : chartSize.x / std::max(static_cast<float>(values.size()) - 1, 1.0f);
    std::vector<glm::vec2> points;
    for (const float value : values)
        points.emplace_back(step * static_cast<float>(points.size()),
                            chartSize.y * std::max(value, 0.0f) / std::max(highest, asGoodAsZero));
    for (std::size_t i = 1; i < points.size(); ++i) {
        const glm::vec2 way = points[i] - points[i - 1];
        draw(points[i] - way / 2.0f, {glm::length(way), thickness}, std::atan2(way.y, way.x), "accent");
    }
    for (const glm::vec2 point : points) draw(point, glm::vec2(pointSize), glm::quarter_pi<float>(), "accentLight");
}
