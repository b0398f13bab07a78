/*
 * Splits a device identifier into name, model and submodel in one pass over its characters, and
 * derives the device type from the name.
 */
#include "game/device/system/IOSDeviceInfo.h"

#include "engine/core/Enumeration.h"
#include "services/device/Device.h"

#include <algorithm>
#include <cctype>
#include <fmt/core.h>

IOSDeviceInfo IOSDeviceInfo::ParseInfo(std::string_view identifier) {
    // Other identifiers keep the defaults of the struct: "NONE", -1, -1 and `Other`.
    if (!identifier.starts_with('i')) return {};
    constexpr int largestNumber = 99'999'999; // so that another digit still fits into an int
    IOSDeviceInfo info{"", 0, 0};
    int* number = &info.model;
    // For "iPhone12,8", the letters form the name, 12 goes to `model`, the comma redirects
    // `number`, and 8 goes to `subModel`.
    for (const unsigned char letter : identifier) {
        if (std::isalpha(letter)) info.modelName += static_cast<char>(letter);
        else if (std::isdigit(letter)) *number = std::min(*number * 10 + (letter - '0'), largestNumber);
        else if (letter == ',') number = &info.subModel;
        else break;
    }
    info.type = info.modelName == "iPad" ? DeviceInfo::DeviceType::Tablet : DeviceInfo::DeviceType::Phone;
    return info;
}

IOSDeviceInfo IOSDeviceInfo::GetDeviceInfo() { return ParseInfo(services::Device::Model()); }

std::string IOSDeviceInfo::ToString() const {
    return fmt::format("[{} m:{} sm:{} t:{}]", modelName, model, subModel, engine::NameOf(type));
}
