#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace TDCore {
class Unit;
}

/// Repeats a recorded match as the opponent. Until there are recordings, none is in use.
class CassettePlayer {
public:
    static bool UseAndReady() { return false; }
    /// When the recorded match was played, in UTC ticks.
    static std::optional<std::int64_t> RecordingTime() { return {}; }
    static float CriticalMul() { return 1; }
    /// The tower that the recorded boss attacked next.
    static TDCore::Unit* DequeueNextBossTarget(const TDCore::Unit& /*boss*/) { return nullptr; }
};

/// Writes down the running match, so that it can be repeated as an opponent.
class MatchRecorder {
public:
    static std::optional<std::int64_t> RecordingStartTime() { return {}; }
    static void RecordAction(std::string_view /*line*/) {}
};
