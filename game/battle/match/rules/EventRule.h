#pragma once

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/battle/match/GameController.h"
#include "game/core/bundles/AssetManager.h"

#include <optional>

namespace TDCore {

/// Loads the numbers of a special event's rules. Returns nothing in any other match, or if they are missing or invalid:
/// the match then follows the usual rules.
template <class Data> std::optional<Data> LoadEventRule(EventID event, AssetManager::Text (*load)()) {
    if (!GameController::IsSpecialEvent(event)) return {};
    try {
        if (const auto text = load()) return engine::FromJson<Data>(*text);
        engine::Log::Error("The rules of the event {} are missing", EventIdString(event));
    } catch (...) {
        engine::Log::CurrentException("Loading an event's rules");
    }
    return {};
}

} // namespace TDCore
