#pragma once

#include "engine/core/Color.h"
#include "engine/core/Event.h"
#include "game/battle/match/GameController.h"

#include <glm/vec3.hpp>
#include <optional>
#include <string>

/// The match's events. Every part of a match says here what happened, and whoever shows or counts it listens.
namespace TDCore {

class Unit;

/// A text that floats up from a place, such as a damage number. No colour: the default one.
inline engine::Event<const std::string& /*msg*/, const glm::vec3& /*pos*/, bool /*isCritical*/,
                     const std::optional<engine::Color>& /*textColour*/>
    onTextOverlayE;
/// Raises the event, unless the settings switch such texts off.
void TextOverlay(const std::string& msg, const glm::vec3& pos, bool isCritical = false,
                 const std::optional<engine::Color>& textColour = {});

inline engine::Event<bool /*isDragging*/, Unit&> onTowerDragStatusUpdateE;
/// The match is over.
inline engine::Event<MatchResult> onGameOverE;

} // namespace TDCore
