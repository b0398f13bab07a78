/*
 * Filters log messages by type, and draws temporary outlines into the scene. SetLogLevel changes
 * the bits in `switchedOn`, which LogLevel checks before it writes. DrawCircle and DrawArc only
 * compute points, and DrawLoop turns them into a closed line that removes itself.
 */
#include "game/core/utilities/DebugExtension.h"

#include "engine/core/Log.h"
#include "engine/world/LineRenderer.h"

namespace {

std::uint32_t switchedOn = DebugExtension::None;

const char* NameOf(DebugExtension::LogType type) {
    using namespace DebugExtension;
    switch (type) {
    case System: return "System";
    case Gameplay: return "Gameplay";
    case Animation: return "Animation";
    case AI: return "AI";
    case GUI: return "GUI";
    case Player: return "Player";
    default: return "All";
    }
}

void DrawLoop(std::vector<glm::vec3> points, const engine::Color& color, float duration) {
    auto& line = *engine::SceneObject::Create("DebugLine")->AddComponent<engine::LineRenderer>();
    line.points = std::move(points);
    line.closed = true;
    line.width = 0.04f;
    line.colorAlong.Set(color, color);
    // The line schedules the removal of its own object, so callers needn't keep track of it.
    line.CallLater(duration, [&line] { engine::Destroy(line.object); });
}

} // namespace

void DebugExtension::SetLogLevel(LogType type, bool isOn) {
    switchedOn = isOn ? switchedOn | type : switchedOn & ~type;
}
// For a combination of types, one that is switched on is enough.
bool DebugExtension::IsLogging(LogType type) { return (switchedOn & type) != 0; }
void DebugExtension::LogLevel(std::string_view text, LogType type) {
    if (IsLogging(type)) engine::Log::Info("[{}] {}", NameOf(type), text);
}

void DebugExtension::DrawCircle(const glm::vec3& position, float radius, int numSectors, const engine::Color& color,
                                float duration) {
    std::vector<glm::vec3> points;
    // The last point stops short of 360 degrees, since the closed line leads back to the first: 4
    // sectors give 0, 90, 180 and 270. With 0 sectors nothing is drawn.
    for (int i = 0; i < numSectors; ++i) {
        const float angle = glm::radians(360.0f * static_cast<float>(i) / static_cast<float>(numSectors));
        points.push_back(position + radius * glm::vec3(std::cos(angle), 0, std::sin(angle)));
    }
    if (!points.empty()) DrawLoop(std::move(points), color, duration);
}

void DebugExtension::DrawArc(const glm::vec3& position, const glm::vec3& direction, float radiusHalf, float length,
                             const engine::Color& color, float duration) {
    constexpr int steps = 10;
    std::vector<glm::vec3> points{position};
    for (int i = 0; i <= steps; ++i) {
        // `radiusHalf` is half the opening angle in degrees: 45 gives -45, -36 and so on up to 45.
        // With the centre as the first point, the closed line forms a wedge.
        const float degrees = radiusHalf * (2 * static_cast<float>(i) / steps - 1);
        // `direction` must have length 1 for the arc to lie at the distance `length`.
        points.push_back(position + glm::angleAxis(glm::radians(degrees), glm::vec3(0, 1, 0)) * direction * length);
    }
    DrawLoop(std::move(points), color, duration);
}
