#include "game/battle/screens/kit/UI.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Motions.h"
#include "engine/world/Camera.h"
#include "game/cards/inventory/Inventory.h"

namespace TDCore::UI {

engine::SceneObject& Clone(const engine::SceneObject& source, const std::string& name) {
    engine::SceneObject& copy = *engine::Instantiate(source, source.Parent());
    copy.name = name.empty() ? source.name : name;
    return copy;
}

engine::Tween FadeIn(engine::CanvasGroup& group, float seconds) {
    group.alpha = 0;
    group.object->SetActive(true);
    return engine::Tween::Start(&group, engine::AlphaTo(group, 1, seconds).With(engine::Ease::Linear));
}

engine::Tween FadeOut(engine::CanvasGroup& group, float seconds) {
    return engine::Tween::Start(&group, engine::AlphaTo(group, 0, seconds).With(engine::Ease::Linear))
        .OnComplete([&group] { group.object->SetActive(false); });
}

glm::vec3 GetCorner(engine::SceneObject& object, Corner corner) {
    return engine::RectTransform::Of(object).WorldCorners().at(static_cast<std::size_t>(corner));
}

void PlaceOver(engine::SceneObject& object, const glm::vec3& world, glm::vec2 offset) {
    const engine::Camera* camera = engine::Camera::Main();
    if (camera == nullptr) return;
    const glm::vec2 screen =
        glm::vec2(camera->WorldToScreen(world)) + offset * engine::Canvas::Of(object)->ScaleFactor();
    object.transform.SetPosition({screen, 0});
}

const PlayerInfoStatic* FindCard(int cardId) {
    return Inventory::Available() ? Inventory::Instance()->GetPlayerInfoStatic(cardId) : nullptr;
}

} // namespace TDCore::UI
