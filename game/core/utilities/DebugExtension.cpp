#include "game/core/utilities/DebugExtension.h"

#include "engine/core/Log.h"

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

} // namespace

void DebugExtension::SetLogLevel(LogType type, bool isOn) {
    switchedOn = isOn ? switchedOn | type : switchedOn & ~type;
}
bool DebugExtension::IsLogging(LogType type) { return (switchedOn & type) != 0; }
void DebugExtension::LogLevel(std::string_view text, LogType type) {
    if (IsLogging(type)) engine::Log::Info("[{}] {}", NameOf(type), text);
}
