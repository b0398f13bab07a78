#pragma once

#include "engine/scene/Layout.h"
#include "engine/tween/Tween.h"
#include "engine/ui/RectTransform.h"
#include "game/core/texts/LocText.h"

namespace engine {
class ScrollView;
}

/// Steps along a rail that fills as far as the player has come. "ui/RewardTrack" has one lane beside its rail and
/// climbs; "ui/DoubleTrack" has one on each side and descends; "ui/SidewaysTrack" runs from left to right. The screen
/// puts its own tiles into the lanes:
///
///     for (const Tier& tier : tiers) {
///         const int step = track->AddStep(tier.points, LocText::Final(tier.name));
///         engine::Instantiate(*tile, &track->Lane(step, 0))->...
///     }
///     track->SetProgress(points);
///     track->GlideToProgress();
///
/// A place is the index of a step, with the share of the way to the next one behind the point; -1 is the rail's start.
class RewardTrack : public engine::Component {
public:
    /// Behind the last one, and answers its index. `value` is what it takes to reach it, `label` stands on its stop.
    /// Another row than the usual one, of any height, needs a child "Stop" made of "ui/TrackStop".
    int AddStep(float value, const LocText& label, const engine::TemplateName& row = {});
    void Clear();
    int StepCount() const { return static_cast<int>(steps.size()); }
    engine::SceneObject& Row(int step) const { return *steps.at(step).row; }
    /// Lane 0 is the left one, or the only one.
    engine::SceneObject& Lane(int step, int lane = 0) const;

    /// Fills the rail up to a value of the steps, and lights the stops on the way.
    void SetProgress(float value);
    float PositionOf(float value) const;
    float Progress() const { return progress; } ///< As a place.
    /// Units from the start of the rail, for whatever else a screen lays along it.
    float DistanceTo(float place);

    // Scrolling: the place comes to the middle of the view.
    void JumpTo(float place);
    void GlideTo(float place);
    void GlideToProgress() { GlideTo(progress); }
    bool IsGliding() const { return gliding.IsActive(); }

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

private:
    struct Step {
        float value;
        engine::Ref<engine::SceneObject> row;
        float distance = 0;
    };
    int Axis() const { return sideways ? 0 : 1; }
    /// Where the steps have come to lie, if that may have changed.
    void Measure();
    float ScrollPositionOf(float place);
    void ShowProgress();
    void ShowWayBack();

    bool climbs = true; ///< Sideways: runs to the right.
    bool sideways = false;
    engine::TemplateName rowPrefab;
    engine::Ref<engine::ScrollView> view;
    engine::Ref<engine::RectTransform> rows, fill;
    engine::Ref<engine::RectTransform> marker;         ///< Stands at the tip of the fill. Optional.
    engine::Ref<engine::SceneObject> backUp, backDown; ///< Lead back to the progress when it is out of sight. Optional.

    std::vector<Step> steps;
    float progress = -1;
    float measuredLength = -1;
    engine::Tween gliding;
};
