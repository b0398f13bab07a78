#pragma once

#include "engine/values/Color.h"

#include <cstdint>
#include <glm/vec3.hpp>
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

// Lines that lie flat in the world for so many game seconds.
void DrawCircle(const glm::vec3& position, float radius, int numSectors, const engine::Color& color, float duration);
/// A fan that opens by `radiusHalf` degrees to each side of the direction.
void DrawArc(const glm::vec3& position, const glm::vec3& direction, float radiusHalf, float length,
             const engine::Color& color, float duration);

} // namespace DebugExtension
