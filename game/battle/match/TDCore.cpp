/*
 * Filters floating texts in one place. Code that raises `onTextOverlayE` directly bypasses the
 * player's setting for hit animations.
 */
#include "game/battle/match/TDCore.h"

#include "game/core/NbGameManager.h"

namespace TDCore {

void TextOverlay(const std::string& msg, const glm::vec3& pos, bool isCritical,
                 const std::optional<engine::Color>& textColour) {
    constexpr int withoutTexts = 2;
    if (NbGameManager::settings.creepHitAnimation != withoutTexts) onTextOverlayE(msg, pos, isCritical, textColour);
}

} // namespace TDCore
