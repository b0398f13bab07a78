#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

class PlayerInfoStatic;

namespace engine {
class CanvasGroup;
}

/// Small functions for the screens of a match and of its history.
namespace TDCore::UI {

/// Creates a copy with the same parent and position. If `name` is empty, it has the source's name.
engine::SceneObject& Clone(const engine::SceneObject& source, const std::string& name = {});

/// These fade in real time, so they also work while the match is paused. A fade-in activates the group's object first,
/// and a fade-out deactivates it at the end.
engine::Tween FadeIn(engine::CanvasGroup& group, float seconds);
engine::Tween FadeOut(engine::CanvasGroup& group, float seconds);

enum class Corner { BottomLeft, TopLeft, TopRight, BottomRight };
/// Returns the screen position of one of the object's corners.
glm::vec3 GetCorner(engine::SceneObject& object, Corner corner);

/// Places a UI object over a point of the board. `offset` is in canvas units.
void PlaceOver(engine::SceneObject& object, const glm::vec3& world, glm::vec2 offset = {});

/// Returns a card's record, or nullptr if the card is unknown.
const PlayerInfoStatic* FindCard(int cardId);

} // namespace TDCore::UI
