#include "game/core/time/QuestTime.h"

#include "engine/core/Fields.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocText.h"

/// The stored text has whole seconds, so the countdown goes by those and loses no fractions.
static engine::DateTime WholeSecondNow() {
    const std::int64_t ticks = NbGameManager::GetUtcNowTicks();
    return {ticks - ticks % engine::Clock::ticksPerSecond};
}

QuestTime QuestTime::Of(double seconds) { return {seconds, WholeSecondNow().ToText()}; }

double QuestTime::UpdateTimeRemaining() {
    const engine::DateTime now = WholeSecondNow();
    engine::DateTime lastCheckedTime = now;
    try {
        if (!timeString.empty()) lastCheckedTime.FromText(timeString);
    } catch (const std::exception&) {
        engine::Log::Warning("Could not read time string for quest: {}", timeString);
    }
    timeString = now.ToText();
    return timeRemaining -= std::max(now.SecondsSince(lastCheckedTime), 0.0);
}

engine::DateTime QuestTime::End() { return WholeSecondNow().AddSeconds(std::max(UpdateTimeRemaining(), 0.0)); }

std::string QuestTime::DisplayTimeRemaining(double seconds, bool textFormat, Units units) {
    const auto whole = static_cast<std::int64_t>(std::max(seconds, 0.0));
    const struct {
        bool isShown;
        std::int64_t count;
        const char* unit;
    } parts[] = {{units.days && (!textFormat || whole >= 86400), whole / 86400, "txtDays"},
                 {units.hours, (units.days ? whole % 86400 : whole) / 3600, "txtHours"},
                 {units.minutes, whole % 3600 / 60, "txtMinutes"},
                 {units.seconds, whole % 60, "txtSeconds"}};
    std::string text;
    for (const auto& [isShown, count, unit] : parts) {
        if (!isShown) continue;
        if (textFormat) text += fmt::format("{}{} {}", text.empty() ? "" : ", ", count, LocText(unit).Get());
        else text += text.empty() ? std::to_string(count) : fmt::format(":{:02}", count);
    }
    return text;
}

void QuestTime::Describe(engine::Fields& f) { f("timeRemaining", timeRemaining)("timeString", timeString); }
