#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/cards/catalog/PlayerInfoStatic.h"

#include <optional>

namespace engine {
class Image;
class Label;
} // namespace engine

/// The levels that the player is previewing in the card's window.
struct PreviewLevels {
    int card = 0, merge = 0, perk = 0;
};

/// One row of the card's window: an icon, a title, a value, and how the value would change. The row lights up while it
/// shows a change.
class StatsGroup : public engine::Component {
public:
    void ShowStat(const std::string& title, const engine::Picture& icon, const CardStat& newStat, int level,
                  StatUnit newUnit, CardStat::Merging newMerging);
    void ShowWord(const std::string& title, const engine::Picture& icon, const std::string& word);
    /// Shows growing bars for the values at the current, the next and the last level. A full bar stands for `range`.
    /// Once a row has bars, it shows decreases in red.
    void ShowBars(const engine::TemplateName& layout, float range);
    /// Shows the difference from the card's current level, if there is one.
    void ShowPreview(const PreviewLevels& levels);
    /// Shows the compared card's value next to the row, or a dash if that card has no such number.
    void ShowComparison(std::optional<float> other);
    void HideComparison();
    /// Shows the value at `fromLevel`, and next to it a number that counts to the new value.
    void AnimateUpgrade(float duration, int fromLevel);

    void Describe(engine::Fields& f) override;

private:
    std::string Format(float value) const;
    void ShowChange(const std::string& change);
    engine::Routine CountUp(float duration, float from, float to);
    engine::Routine GrowBars();

    engine::Ref<engine::Image> statIcon;
    engine::Ref<engine::Label> statTitle, valueText, changeText, comparisonText;
    engine::Ref<engine::SceneObject> upgradeable, upgradeArrow, bars;

    CardStat stat;
    StatUnit unit = StatUnit::None;
    CardStat::Merging merging = CardStat::Merging::Divides;
    int currentLevel = 0;
    using BarShares = std::array<float, 3>; ///< For the current, the next and the last level.
    BarShares barShares{};
    engine::RoutineHandle growing;
};
