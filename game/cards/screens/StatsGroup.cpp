/*
 * Shows one stat of a card and how it changes with the level. ShowStat stores the stat, its unit,
 * its merging rule and the level; the bars, the preview and the upgrade animation all compute from
 * these, so it has to come first. ShowPreview and AnimateUpgrade both write the change text
 * through ShowChange, which also lights the row. ShowWord alone serves rows that have no number.
 */
#include "game/cards/screens/StatsGroup.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/ui/effects/Pulse.h"

#include <algorithm>
#include <cmath>
#include <fmt/core.h>

static const engine::Registered<StatsGroup> registeredStatsGroup;

/// Returns whether the difference, rounded to two decimals, isn't 0.
static bool Differ(float a, float b) { return std::abs(a - b) >= 0.005f; }

void StatsGroup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("statIcon", statIcon)("statTitle", statTitle)("valueText", valueText)("changeText", changeText);
    f("comparisonText", comparisonText)("upgradeable", upgradeable)("upgradeArrow", upgradeArrow);
}

void StatsGroup::ShowStat(const std::string& title, const engine::Picture& icon, const CardStat& newStat, int level,
                          StatUnit newUnit, CardStat::Merging newMerging) {
    stat = newStat;
    unit = newUnit;
    merging = newMerging;
    currentLevel = level;
    ShowWord(title, icon, Format(stat.At(level, 0, 0, merging)));
    upgradeArrow->SetActive(false);
}

void StatsGroup::ShowWord(const std::string& title, const engine::Picture& icon, const std::string& word) {
    Owner().SetActive(true);
    statIcon->SetPicture(icon);
    statTitle->SetText(title);
    valueText->SetText(word);
}

static engine::Color ColourOfChange(float from, float to) {
    engine::Color colour;
    // Equal values get the colour of an increase; only a drop is red.
    colour.FromText(to < from ? "#E81106" : "#FFDC07");
    return colour;
}

void StatsGroup::ShowBars(const engine::TemplateName& layout, float range) {
    // The bars are created on the first call and reused later, so a different layout passed
    // afterwards has no effect.
    const bool areNew = !bars;
    if (areNew) bars = engine::Instantiate(*layout, object);
    bars->Find("Next")->GetComponent<engine::Image>()->color =
        ColourOfChange(stat.At(currentLevel), stat.At(currentLevel + 1));
    const auto share = [&](int level) {
        // With a range of 200, a value of 50 fills 0.25 of the bar. A range of 0 gives empty bars
        // instead of a division by zero.
        return range > 0 ? std::clamp(stat.At(level, 0, 0, merging) / range, 0.0f, 1.0f) : 0;
    };
    const BarShares wanted{share(currentLevel), share(currentLevel + 1),
                           share(static_cast<int>(stat.levels.size()) - 1)};
    if (!areNew && wanted == barShares) return; // previewing other levels doesn't change the bars
    barShares = wanted;
    // Otherwise the earlier routine would keep setting the same anchors with its own progress.
    growing.Stop();
    growing = StartRoutine(GrowBars());
}

engine::Routine StatsGroup::GrowBars() {
    constexpr float sharePerSecond = 0.5f;
    constexpr std::array names{"Current", "Next", "Last"};
    // The bars grow at the same speed and each stops at its own share. Shares of 0.25, 0.5 and 1
    // are reached after about 0.5, 1 and 2 seconds.
    for (float grown = 0;; grown += sharePerSecond * engine::Time::UnscaledDelta()) {
        for (std::size_t i = 0; i < names.size(); ++i)
            engine::RectTransform::Of(*bars->Find(names[i])).SetAnchors({0, 0}, {std::min(grown, barShares[i]), 1});
        // Tested after the anchors are set, so the last pass leaves each bar at its exact share.
        if (grown >= std::ranges::max(barShares)) co_return;
        co_await engine::NextFrame();
    }
}

void StatsGroup::ShowPreview(const PreviewLevels& levels) {
    if (stat.levels.empty()) return;
    const float now = stat.At(currentLevel, 0, 0, merging);
    const float then = stat.At(levels.card, levels.merge, levels.perk, merging);
    if (bars) changeText->color = ColourOfChange(now, then);
    // A negative difference brings its own minus sign, so only an increase needs a sign added: 10
    // to 12.5 gives +2.5.
    ShowChange(Differ(now, then) ? (then > now ? "+" : "") + Format(then - now) : "");
}

void StatsGroup::ShowChange(const std::string& change) {
    changeText->SetText(change);
    upgradeable->SetActive(!change.empty());
}

void StatsGroup::ShowComparison(std::optional<float> other) { comparisonText->SetText(other ? Format(*other) : "–"); }

void StatsGroup::HideComparison() { comparisonText->SetText(""); }

std::string StatsGroup::Format(float value) const {
    // Rounds to two decimals, so 1.2345 becomes 1.23.
    const std::string number = DecimalText(fmt::format("{}", std::round(value * 100) / 100));
    return unit == StatUnit::Seconds ? LocText("txtStatSeconds", {number}).Get()
                                     : number + (unit == StatUnit::Percent ? "%" : "");
}

void StatsGroup::AnimateUpgrade(float duration, int fromLevel) {
    if (stat.levels.empty() || !IsActive()) return;
    // Uses the level passed in because the card itself has already been upgraded when StatsWindow
    // calls this.
    const float from = stat.At(fromLevel, 0, 0, merging), to = stat.At(fromLevel + 1, 0, 0, merging);
    valueText->SetText(Format(from));
    upgradeArrow->SetActive(Differ(from, to));
    if (Differ(from, to)) StartRoutine(CountUp(duration, from, to));
    else ShowChange("");
}

engine::Routine StatsGroup::CountUp(float duration, float from, float to) {
    // Between two whole numbers the count shows only whole numbers. From 100 to 110, a quarter of
    // the way is 102.5 and is shown as 103.
    const bool isWhole = std::floor(from) == from && std::floor(to) == to;
    for (float time = 0; time < duration; time += engine::Time::UnscaledDelta()) {
        const float value = from + (to - from) * time / duration;
        ShowChange(Format(isWhole ? std::ceil(value) : value));
        co_await engine::NextFrame();
    }
    // The loop ends before it shows the final value, so that is set here.
    ShowChange(Format(to));
    changeText->GetComponent<Pulse>()->Play();
}
