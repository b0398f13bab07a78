/*
 * Keeps callbacks under increasing ids, and runs the matching one when a JSON answer arrives.
 * Malformed answers are logged and dropped, and leave the waiting callback registered.
 */
#include "game/device/native/NativeCallbackManager.h"

#include "engine/core/Log.h"

#include <map>
#include <nlohmann/json.hpp>

using engine::Log::Error;

namespace {
std::map<std::string, NativeCallbackManager::Callback> callbacks;
std::int64_t lastId = 0;
} // namespace

std::string NativeCallbackManager::RegisterCallbackFunction(Callback callback) {
    const std::string id = std::to_string(++lastId);
    callbacks[id] = std::move(callback);
    return id;
}

void NativeCallbackManager::NativePerformCallback(const std::string& message) {
    // With `false`, a parse error gives a discarded value instead of an exception, and `is_object`
    // then rejects it.
    const nlohmann::json answer = nlohmann::json::parse(message, nullptr, false);
    if (!answer.is_object()) return Error("Unable to deserialize native callback message: {}", message);
    if (!answer.contains("callbackId") || !answer["callbackId"].is_string())
        return Error("Unable to get callback id from native callback message");
    if (!answer.contains("result")) return Error("Unable to get results from native callback message");

    // The entry leaves the map before the call, so a callback can register new ones, and a
    // repeated answer finds nothing.
    const auto called = callbacks.extract(answer["callbackId"].get<std::string>());
    if (!called) return; // the answer came twice, or is no longer expected
    try {
        called.mapped()(answer["result"].dump());
    } catch (const std::exception& error) {
        Error("Error when calling back from native, reason: {}", error.what());
    }
}
