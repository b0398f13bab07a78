#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Scene.h"

#include <memory>

/// For a screen that covers a change of scenes in the place of the usual overlay, and shows how far it is.
namespace LoadingCover {

/// The overlay has covered the old scene, and the new one begins to load.
inline engine::Event<const std::shared_ptr<engine::SceneLoad>&> onLoad;

} // namespace LoadingCover
