#include "game/ui/notices/TooltipPrefab.h"

#include "engine/input/Input.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<TooltipPrefab> registeredTooltipPrefab;

void TooltipPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tooltipTextMesh", tooltipTextMesh)("tooltipArrow", tooltipArrow);
}

void TooltipPrefab::Show(const LocText& text, engine::SceneObject& beside, const std::string& layout) {
    engine::SceneObject* bubble =
        engine::Instantiate(engine::Layout::Template(layout), engine::Canvas::Of(beside)->object);
    bubble->GetComponent<TooltipPrefab>()->SetTooltip(text, engine::RectTransform::Of(beside));
}

void TooltipPrefab::SetTooltip(const LocText& text, const engine::RectTransform& button) {
    tooltipTextMesh->Show(text);
    engine::LayoutQueue::ArrangeNow(*object);
    engine::RectTransform& bubble = engine::RectTransform::Of(*object);
    const engine::Rect screen = bubble.Parent()->LocalRect(),
                       target = {bubble.Parent()->ScreenToLocal(button.ScreenRect().min),
                                 bubble.Parent()->ScreenToLocal(button.ScreenRect().max)};
    constexpr float edge = 32, gap = 36;
    const glm::vec2 half = bubble.Size() / 2.0f;
    const bool isAbove = target.max.y + gap + 2 * half.y < screen.max.y - edge;
    const float x = std::clamp(target.Center().x, screen.min.x + edge + half.x, screen.max.x - edge - half.x);
    const float y = isAbove ? target.max.y + gap + half.y : target.min.y - gap - half.y;
    bubble.SetAnchoredPosition(glm::vec2(x, y) - screen.Center());

    tooltipArrow->SetAnchors({0.5f, isAbove ? 0 : 1}, {0.5f, isAbove ? 0 : 1});
    tooltipArrow->SetAnchoredPosition({target.Center().x - x, isAbove ? -12 : 12});
    tooltipArrow->Transform().SetLocalScale({1, isAbove ? 1 : -1, 1});
}

void TooltipPrefab::OnUpdate() {
    if (engine::Input::WasPointerReleased() || engine::Input::WasPressed(engine::Key::Escape)) engine::Destroy(object);
}
