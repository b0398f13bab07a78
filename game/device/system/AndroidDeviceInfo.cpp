/*
 * Looks for "samsung" anywhere in the model text, ignoring case, and logs the model at each call,
 * whatever the result.
 */
#include "game/device/system/AndroidDeviceInfo.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "services/device/Device.h"

bool AndroidDeviceInfo::IsSamsung() {
    const std::string model = services::Device::Model();
    const bool isSamsung = engine::text::Lower(model).find("samsung") != std::string::npos;
    engine::Log::Info("Detected {}Device: {}", isSamsung ? "Samsung " : "", model);
    return isSamsung;
}
