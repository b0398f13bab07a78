#pragma once

#include <cstdint>
#include <string_view>

/// A log of the match for those who look for a fault. Nothing is written until a category is switched on.
namespace DebugExtension {

enum LogType : std::uint32_t {
    None = 0,
    System = 1,
    Gameplay = 2,
    Animation = 4,
    AI = 8,
    GUI = 16,
    Player = 32,
    All = 0xFFFF
};

void SetLogLevel(LogType type, bool isOn);
/// Ask first where building the text costs time.
bool IsLogging(LogType type);
void LogLevel(std::string_view text, LogType type);

} // namespace DebugExtension
