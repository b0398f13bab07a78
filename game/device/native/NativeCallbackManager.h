#pragma once

#include <functional>
#include <string>

/// Passes answers of the device's native code to the code that asked. Each request has an id, and its answer is a JSON
/// message with that id.
namespace NativeCallbackManager {

/// Called with the answer as JSON.
using Callback = std::function<void(const std::string& result)>;

std::string RegisterCallbackFunction(Callback callback);
/// The message looks like this: {"callbackId": "1", "result": ...}. Each callback is called at most once.
void NativePerformCallback(const std::string& message);

} // namespace NativeCallbackManager
