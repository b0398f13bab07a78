#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

class PlayerInfoStatic;

namespace engine {
class CanvasGroup;
}

/// Small chores that the screens of a match share.
namespace TDCore::UI {

/// A copy beside the source, in the same place. Without a name it has that of the source.
engine::SceneObject& Clone(const engine::SceneObject& source, const std::string& name = {});

/// Fades run in real time, so also while the match stands still. The group's object is switched on for a fade in, and
/// off at the end of a fade out.
engine::Tween FadeIn(engine::CanvasGroup& group, float seconds);
engine::Tween FadeOut(engine::CanvasGroup& group, float seconds);

enum class Corner { BottomLeft, TopLeft, TopRight, BottomRight };
/// Where a corner of the object is on the screen.
glm::vec3 GetCorner(engine::SceneObject& object, Corner corner);

/// Puts an object of the UI over a point of the board, moved by so many units of the canvas.
void PlaceOver(engine::SceneObject& object, const glm::vec3& world, glm::vec2 offset = {});

/// The record of a card, for its name and pictures. None before the catalog is loaded.
const PlayerInfoStatic* FindCard(int cardId);

} // namespace TDCore::UI
