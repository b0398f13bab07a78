#pragma once

#include "engine/core/Event.h"

#include <glm/vec3.hpp>

namespace TDCore {

/// Recordings keep these numbers.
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

/// Brings what is worth seeing on a board to both devices and into the recording. Whoever draws it listens.
class BoardVisuals {
public:
    static void VisualEffect(VisualEffectId id, bool isPlayer, int node);
    static void VisualEffect(VisualEffectId id, const glm::vec3& position);
    inline static engine::Event<VisualEffectId, const glm::vec3& /*position*/> onVisualEffectE;

    /// Two towers have become a drawn card.
    static void MergeVisualEffect(bool isPlayer, int node, int mergedCardId, int resultCardId);
    inline static engine::Event<const glm::vec3& /*position*/, int /*mergedCardId*/, int /*resultCardId*/>
        onMergeVisualE;
};

} // namespace TDCore
