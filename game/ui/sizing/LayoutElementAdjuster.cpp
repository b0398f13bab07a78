#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutElement.h"

/// Sets the minimum width and height of this object's `LayoutElement` to a share of the screen's. If the share or the
/// minimum from the layout is below 0, that minimum doesn't change.
class LayoutElementAdjuster : public engine::Component {
public:
    using Needs = engine::LayoutElement;

    glm::vec2 minSizeRatio{-1};

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("minSizeRatio", minSizeRatio);
    }

    void OnLateUpdate() override {
        const engine::Canvas* canvas = engine::Canvas::Of(*object);
        if (canvas == nullptr || canvas->Size() == cachedScreenSize) return;
        cachedScreenSize = canvas->Size();
        auto& element = *GetComponent<engine::LayoutElement>();
        glm::vec2 least = element.Min();
        for (const int axis : {0, 1})
            if (least[axis] >= 0 && minSizeRatio[axis] >= 0) least[axis] = cachedScreenSize[axis] * minSizeRatio[axis];
        element.SetMin(least);
    }

private:
    glm::vec2 cachedScreenSize{0};
};

static const engine::Registered<LayoutElementAdjuster> registeredLayoutElementAdjuster;
