#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <optional>
#include <string_view>
#include <deque>
#include <string>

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
    // For the boss rounds that are still to come: what was rolled, and what had merged into the boss.
    inline static std::deque<std::string> bossTitlesToRoll;
    inline static std::deque<float> preBossHP;
};

/// Writes down the running match, so that it can be repeated as an opponent.
class MatchRecorder {
public:
    static std::optional<std::int64_t> RecordingStartTime() { return {}; }
    static void RecordAction(std::string_view line) { onActionE(line); }
    inline static engine::Event<std::string_view /*line*/> onActionE;
    /// Something has happened that no line can say.
    static void AbortRecording() {}
    /// How a line writes a flag.
    static const char* Text(bool flag) { return flag ? "True" : "False"; }
};
