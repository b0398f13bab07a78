#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutElement.h"

/// Keeps the minimum size of this object's `LayoutElement` at a share of the screen. Shares and minimum sizes below 0
/// are left alone.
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
