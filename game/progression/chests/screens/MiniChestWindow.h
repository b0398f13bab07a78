#pragma once

#include <string>
#include <vector>

struct ChestInfo;
namespace engine {
class SceneObject;
}

/// A bubble that lists what a chest can hold. It goes at the next touch.
namespace MiniChestWindow {

/// With names it also tells which cards the chest promises.
void Show(const ChestInfo& chest, engine::SceneObject& beside, bool showGrantNames = false);
std::vector<std::string> Lines(const ChestInfo& chest, bool showGrantNames);

} // namespace MiniChestWindow
