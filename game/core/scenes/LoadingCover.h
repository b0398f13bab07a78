#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Scene.h"

#include <memory>

/// Lets a screen above the loading overlay show how much of the new scene has loaded.
namespace LoadingCover {

/// Raised when the overlay has covered the old scene and the new one starts to load.
inline engine::Event<const std::shared_ptr<engine::SceneLoad>&> onLoad;

} // namespace LoadingCover
