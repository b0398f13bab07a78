#pragma once

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/battle/match/GameController.h"
#include "game/core/bundles/AssetManager.h"

#include <optional>

namespace TDCore {

/// The numbers of a special event's rule. None in any other match, and when the content lacks them: the match is then
/// played by the usual rules.
template <class Data> std::optional<Data> LoadEventRule(EventID event, AssetManager::Text (*load)()) {
    if (!GameController::IsSpecialEvent(event)) return {};
    try {
        if (const auto text = load()) return engine::FromJson<Data>(*text);
        engine::Log::Error("The rule of the event {} is missing", EventIdString(event));
    } catch (...) {
        engine::Log::CurrentException("The rule of an event");
    }
    return {};
}

} // namespace TDCore
