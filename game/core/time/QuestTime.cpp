/*
 * Runs countdowns that store the seconds left together with the time of the last check as text.
 * UpdateTimeRemaining subtracts what has passed since that check and moves the check to now, so it
 * can be called at any rate. All countdowns share one cached second from ThisSecond.
 */
#include "game/core/time/QuestTime.h"

#include "engine/core/Fields.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocText.h"

namespace {

struct Second {
    engine::DateTime time;
    std::string text;
};

/// The stored text has whole seconds, so the countdown uses whole seconds too, and loses no fractions. The text is
/// cached, because locked quests may be checked often during a fight.
const Second& ThisSecond() {
    static Second second;
    const std::int64_t now = NbGameManager::GetUtcNowTicks(), whole = now - now % engine::Clock::ticksPerSecond;
    if (second.text.empty() || second.time.ticks != whole) second = {{whole}, engine::DateTime{whole}.ToText()};
    return second;
}

} // namespace

QuestTime QuestTime::Of(double seconds) { return {seconds, ThisSecond().text}; }

double QuestTime::UpdateTimeRemaining() {
    const auto& [now, text] = ThisSecond();
    // Within the same second nothing can have passed, so the stored text needn't be parsed.
    if (timeString == text) return timeRemaining;
    // Starting from now means that a countdown without an earlier check loses nothing.
    engine::DateTime lastCheckedTime = now;
    try {
        if (!timeString.empty()) lastCheckedTime.FromText(timeString);
    } catch (const std::exception&) {
        engine::Log::Warning("Could not read time string for quest: {}", timeString);
    }
    timeString = text;
    // If the clock was set back, nothing is subtracted, and counting goes on from the earlier
    // time.
    return timeRemaining -= std::max(now.SecondsSince(lastCheckedTime), 0.0);
}

// A countdown that is over gives the current second, not a time in the past.
engine::DateTime QuestTime::End() { return ThisSecond().time.AddSeconds(std::max(UpdateTimeRemaining(), 0.0)); }

std::string QuestTime::DisplayTimeRemaining(double seconds, bool textFormat, Units units) {
    const auto whole = static_cast<std::int64_t>(std::max(seconds, 0.0));
    const struct {
        bool isShown;
        std::int64_t count;
        const char* unit;
    } parts[] = {
        {units.days && (!textFormat || whole >= 86400), whole / 86400, "txtDays"},
        {units.hours, (units.days ? whole % 86400 : whole) / 3600, "txtHours"},
        {units.minutes, whole % 3600 / 60, "txtMinutes"},
        {units.seconds, whole % 60, "txtSeconds"},
        {units.milliseconds, static_cast<std::int64_t>(std::max(seconds, 0.0) * 1000) % 1000, "txtMilliseconds"}};
    std::string text;
    for (const auto& [isShown, count, unit] : parts) {
        if (!isShown) continue;
        // Only the first number stays unpadded: 183900 seconds give "2:03:05" for days, hours and
        // minutes.
        if (textFormat) text += fmt::format("{}{} {}", text.empty() ? "" : ", ", count, LocText(unit).Get());
        else text += text.empty() ? std::to_string(count) : fmt::format(":{:02}", count);
    }
    return text;
}

void QuestTime::Describe(engine::Fields& f) { f("timeRemaining", timeRemaining)("timeString", timeString); }
