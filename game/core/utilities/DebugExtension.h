#pragma once

#include "engine/values/Color.h"

#include <cstdint>
#include <glm/vec3.hpp>
#include <string_view>

/// A log of the match, and lines drawn in the world, for debugging. Nothing is logged until a category is switched on.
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
/// Check this first if building the text takes time.
bool IsLogging(LogType type);
void LogLevel(std::string_view text, LogType type);

// These draw lines that lie flat in the world, and disappear after `duration` seconds of game time.
void DrawCircle(const glm::vec3& position, float radius, int numSectors, const engine::Color& color, float duration);
/// Draws a fan that opens by `radiusHalf` degrees to each side of the direction.
void DrawArc(const glm::vec3& position, const glm::vec3& direction, float radiusHalf, float length,
             const engine::Color& color, float duration);

} // namespace DebugExtension
