#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/cards/catalog/PlayerInfoStatic.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// The levels that the player looks at in the card window.
struct PreviewLevels {
    int card = 0, merge = 0, perk = 0;
};

/// One row of the card window: an icon, a title, a value, and what would change it.
class StatsGroup : public engine::Component {
public:
    void ShowStat(const std::string& title, const engine::Picture& icon, const CardStat& newStat, int level,
                  StatUnit newUnit, CardStat::Merging newMerging = CardStat::Merging::Divides);
    void ShowWord(const std::string& title, const engine::Picture& icon, const std::string& word);

    /// Shows the difference to the card's own level, if there is one.
    void ShowPreview(const PreviewLevels& levels);
    /// Counts up from the level before to the one after it.
    void AnimateUpgrade(float duration, int fromLevel);

    void Describe(engine::Fields& f) override;

private:
    std::string Format(float value) const;
    engine::Routine CountUp(float duration, float from, float to);

    engine::Ref<engine::Image> statIcon;
    engine::Ref<engine::Label> statTitle, valueText, changeText;

    CardStat stat;
    StatUnit unit = StatUnit::None;
    CardStat::Merging merging = CardStat::Merging::Divides;
    int currentLevel = 0;
};
