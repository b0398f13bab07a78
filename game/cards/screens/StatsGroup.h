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

/// The levels that the player looks at in the card window.
struct PreviewLevels {
    int card = 0, merge = 0, perk = 0;
};

/// One row of the card window: an icon, a title, a value, and what would change it. A row that changes lights up.
class StatsGroup : public engine::Component {
public:
    void ShowStat(const std::string& title, const engine::Picture& icon, const CardStat& newStat, int level,
                  StatUnit newUnit, CardStat::Merging newMerging);
    void ShowWord(const std::string& title, const engine::Picture& icon, const std::string& word);
    /// Lets bars grow for the current, the next and the last level, to their shares of `range`. From now on a fall is
    /// shown in red.
    void ShowBars(const engine::TemplateName& layout, float range);
    /// Shows the difference to the card's own level, if there is one.
    void ShowPreview(const PreviewLevels& levels);
    /// Beside the row, the value of the card that this one is compared with; none when that card has no such number.
    void ShowComparison(std::optional<float> other);
    void HideComparison();
    /// The old value stays, and beside it the new one counts up.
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
    using BarShares = std::array<float, 3>; ///< Of the current, the next and the last level.
    BarShares barShares{};
    engine::RoutineHandle growing;
};
