#pragma once

#include <string>
#include <vector>

struct ChestInfo;
namespace engine {
class SceneObject;
}

/// A bubble that lists the possible contents of a chest.
namespace MiniChestWindow {

/// If `showGrantNames` is set, the bubble names the cards that the chest guarantees or is limited to.
void Show(const ChestInfo& chest, engine::SceneObject& beside, bool showGrantNames = false);
std::vector<std::string> Lines(const ChestInfo& chest, bool showGrantNames);

} // namespace MiniChestWindow
