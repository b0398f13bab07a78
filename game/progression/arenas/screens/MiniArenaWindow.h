#pragma once

struct ArenaInfo;
namespace engine {
class SceneObject;
}

/// A bubble that shows the rewards of a match in an arena.
namespace MiniArenaWindow {
void Show(const ArenaInfo& arena, engine::SceneObject& beside);
} // namespace MiniArenaWindow
