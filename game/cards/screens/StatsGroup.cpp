#include "game/cards/screens/StatsGroup.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>
#include <fmt/core.h>

static const engine::Registered<StatsGroup> registered;

void StatsGroup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("statIcon", statIcon)("statTitle", statTitle)("valueText", valueText)("changeText", changeText);
}

void StatsGroup::ShowStat(const std::string& title, const engine::Picture& icon, const CardStat& newStat, int level,
                          StatUnit newUnit, CardStat::Merging newMerging) {
    stat = newStat;
    unit = newUnit;
    merging = newMerging;
    currentLevel = level;
    ShowWord(title, icon, Format(stat.At(level, 0, 0, merging)));
}

void StatsGroup::ShowWord(const std::string& title, const engine::Picture& icon, const std::string& word) {
    Owner().SetActive(true);
    statIcon->SetPicture(icon);
    statTitle->SetText(title);
    valueText->SetText(word);
    changeText->SetText("");
}

void StatsGroup::ShowPreview(const PreviewLevels& levels) {
    if (stat.levels.empty()) return;
    const float change =
        stat.At(levels.card, levels.merge, levels.perk, merging) - stat.At(currentLevel, 0, 0, merging);
    const bool changes = std::abs(change) >= 0.005f; // what two decimals can show
    changeText->SetText(changes ? (change > 0 ? "+" : "") + Format(change) : "");
}

std::string StatsGroup::Format(float value) const {
    static constexpr const char* units[] = {"", "%", " s"};
    return fmt::format("{}{}", std::round(value * 100) / 100, units[static_cast<int>(unit)]);
}

void StatsGroup::AnimateUpgrade(float duration, int fromLevel) {
    if (stat.levels.empty() || !IsActive()) return;
    changeText->SetText("");
    StartRoutine(CountUp(duration, stat.At(fromLevel, 0, 0, merging), stat.At(fromLevel + 1, 0, 0, merging)));
}

engine::Routine StatsGroup::CountUp(float duration, float from, float to) {
    const bool isWhole = std::floor(from) == from && std::floor(to) == to;
    for (float time = 0; time < duration && from != to; time += engine::Time::UnscaledDelta()) {
        const float part = std::min(1.0f, time / (0.8f * duration));
        const float value = from + (to - from) * part;
        valueText->SetText(Format(isWhole ? std::trunc(value) : value));
        Transform().SetLocalScale(1 + 0.06f * std::sin(part * 3.14159f));
        co_await engine::NextFrame();
    }
    Transform().SetLocalScale(1);
    valueText->SetText(Format(to));
}
