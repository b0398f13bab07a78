#pragma once

#include "engine/core/Event.h"

#include <glm/vec3.hpp>

namespace TDCore {

/// Recordings store these numbers, so don't change them.
enum class VisualEffectId {
    BuilderNewTower,
    CloneEffect,
    SproutEffect,
    HelperEffect,
    RandomSproutEffect,
    PortalEffect,
    CrackedSproutSuccess,
    CrackedSproutFail,
    FlowerEffect,
};

/// Shows visual effects of the boards on both devices. `VisualEffect` also records the effects at nodes of the player's
/// board. The code that draws them subscribes to the events below.
class BoardVisuals {
public:
    static void VisualEffect(VisualEffectId id, bool isPlayer, int node);
    static void VisualEffect(VisualEffectId id, const glm::vec3& position);
    inline static engine::Event<VisualEffectId, const glm::vec3& /*position*/> onVisualEffectE;

    /// Shows that two towers have merged into a randomly drawn card.
    static void MergeVisualEffect(bool isPlayer, int node, int mergedCardId, int resultCardId);
    inline static engine::Event<const glm::vec3& /*position*/, int /*mergedCardId*/, int /*resultCardId*/>
        onMergeVisualE;
};

} // namespace TDCore
