#pragma once

#include <string>
#include <vector>

struct ChestInfo;
namespace engine {
class SceneObject;
}

/// A bubble that lists the possible contents of a chest. It closes at the next touch.
namespace MiniChestWindow {

/// If `showGrantNames` is set, it names the guaranteed cards.
void Show(const ChestInfo& chest, engine::SceneObject& beside, bool showGrantNames = false);
std::vector<std::string> Lines(const ChestInfo& chest, bool showGrantNames);

} // namespace MiniChestWindow
