#pragma once

#include <functional>
#include <string>

/// Brings the answers of the device's own code back to who asked: each question carries an id, and its answer comes as
/// a JSON message with that id.
namespace NativeCallbackManager {

/// Gets the answer as JSON.
using Callback = std::function<void(const std::string& result)>;

std::string RegisterCallbackFunction(Callback callback);
/// {"callbackId": "1", "result": ...}. Each callback is called once.
void NativePerformCallback(const std::string& message);

} // namespace NativeCallbackManager
