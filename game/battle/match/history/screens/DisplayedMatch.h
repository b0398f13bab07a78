#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/history/MatchData.h"

class LocalizedTMPro;
namespace engine {
class Image;
class Label;
} // namespace engine
namespace TDCore {
class HealthBar;
}

/// One side in a row of the history.
class DisplayedSide : public engine::Component {
public:
    void Show(const MatchData& record);
    void Describe(engine::Fields& f) override;

private:
    bool isPlayer = false;
    engine::Ref<LocalizedTMPro> nameText; ///< Filled in for the other side only. The player's text is in the layout.
    engine::Ref<engine::Image> avatar, frame;
    engine::Ref<engine::Label> trophiesText, critText;
    engine::Ref<TDCore::HealthBar> hearts;
    engine::Ref<engine::SceneObject> roster;
};

/// A row of the history.
class DisplayedMatch : public engine::Component {
public:
    void PopulateData(const MatchData& record);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> resultText, typeText, waveText;
    engine::Ref<engine::Label> trophyDiff;
    engine::Ref<engine::Image> banner;
    engine::Ref<DisplayedSide> player, opponent;
};
