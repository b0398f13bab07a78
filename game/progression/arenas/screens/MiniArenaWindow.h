#pragma once

struct ArenaInfo;
namespace engine {
class SceneObject;
}

/// A bubble that tells what a match in an arena brings. It goes at the next touch.
namespace MiniArenaWindow {
void Show(const ArenaInfo& arena, engine::SceneObject& beside);
} // namespace MiniArenaWindow
