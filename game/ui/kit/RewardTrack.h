#pragma once

#include "engine/scene/Layout.h"
#include "engine/tween/Tween.h"
#include "engine/ui/RectTransform.h"
#include "game/core/texts/LocText.h"

namespace engine {
class ScrollView;
}

/// Steps along a rail that fills up to the player's progress. "ui/RewardTrack" has one lane beside its rail and runs
/// upwards, "ui/DoubleTrack" has one lane on each side and runs downwards, and "ui/SidewaysTrack" runs from left to
/// right. The screen puts its own tiles into the lanes:
///
///     for (const Tier& tier : tiers) {
///         const int step = track->AddStep(tier.points, LocText::Final(tier.name));
///         engine::Instantiate(*tile, &track->Lane(step, 0))->...
///     }
///     track->SetProgress(points);
///     track->GlideToProgress();
///
/// A `place` on the track is the index of a step plus the fraction of the way to the next step. The rail starts at -1.
class RewardTrack : public engine::Component {
public:
    /// Adds a step at the end and returns its index. The player reaches it at `value`, and `label` is shown on its
    /// stop. A custom `row` can have any height, but needs a child "Stop" made from "ui/TrackStop".
    int AddStep(float value, const LocText& label, const engine::TemplateName& row = {});
    void Clear();
    int StepCount() const { return static_cast<int>(steps.size()); }
    engine::SceneObject& Row(int step) const { return *steps.at(step).row; }
    /// Returns a lane of a step. Lane 0 is the left one, or the only one.
    engine::SceneObject& Lane(int step, int lane = 0) const;

    /// Fills the rail up to `value`, and highlights the stops that the player has reached.
    void SetProgress(float value);
    float PositionOf(float value) const;
    float Progress() const { return progress; } ///< Returns the player's progress as a place.
    /// Returns the distance of `place` from the start of the rail in units. Use it to put other things on the track.
    float DistanceTo(float place);

    // These scroll the view to bring `place` as close to its middle as possible.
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
    /// Recalculates the distances of the steps if the length of the track has changed.
    void Measure();
    float ScrollPositionOf(float place);
    void ShowProgress();
    void ShowWayBack();

    bool climbs = true; ///< If on, the track runs upwards or, if `sideways`, to the right.
    bool sideways = false;
    engine::TemplateName rowPrefab;
    engine::Ref<engine::ScrollView> view;
    engine::Ref<engine::RectTransform> rows, fill;
    engine::Ref<engine::RectTransform> marker; ///< Optional. Marks the player's progress.
    /// Optional. Buttons that lead back to the player's progress while it is out of sight.
    engine::Ref<engine::SceneObject> backUp, backDown;

    std::vector<Step> steps;
    float progress = -1;
    float measuredLength = -1;
    engine::Tween gliding;
};
