#include "game/ui/kit/RewardTrack.h"

#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/ui/framework/ExtensionMethods.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <algorithm>
#include <cmath>

static const engine::Registered<RewardTrack> registeredRewardTrack;

void RewardTrack::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("climbs", climbs)("sideways", sideways)("rowPrefab",
                                              rowPrefab)("view", view)("rows", rows)("fill", fill)("marker", marker);
    f("backUp", backUp)("backDown", backDown).Method("GlideToProgress", this, &RewardTrack::GlideToProgress);
}

// ---------------------------------------------------------------- steps

int RewardTrack::AddStep(float value, const LocText& label, const engine::TemplateName& row) {
    engine::SceneObject& made = *engine::Instantiate(row.ToText().empty() ? *rowPrefab : *row, rows->object);
    made.name = "Step" + std::to_string(steps.size());
    if (climbs && !sideways) made.SetSiblingIndex(0);
    made.Find("Stop/Label")->GetComponent<LocalizedTMPro>()->Show(label);
    steps.push_back({value, &made});
    measuredLength = -1;
    return StepCount() - 1;
}

void RewardTrack::Clear() {
    gliding.Kill();
    for (const Step& step : std::exchange(steps, {})) engine::Destroy(step.row);
    progress = measuredLength = -1;
}

engine::SceneObject& RewardTrack::Lane(int step, int lane) const {
    if (engine::SceneObject* found = Row(step).Find("Lane" + std::to_string(lane))) return *found;
    throw std::out_of_range(Row(step).Path() + " has no lane " + std::to_string(lane));
}

void RewardTrack::Measure() {
    if (measuredLength == rows->Size()[Axis()]) return;
    engine::LayoutQueue::ArrangeNow(*object);
    measuredLength = rows->Size()[Axis()];
    const engine::Rect all = rows->LocalRect();
    for (Step& step : steps) {
        const float along =
            rows->ScreenToLocal(engine::RectTransform::Of(*step.row->Find("Stop")).ScreenRect().Center())[Axis()];
        step.distance = climbs ? along - all.min[Axis()] : all.max[Axis()] - along;
    }
    ShowProgress();
}

// ---------------------------------------------------------------- progress

float RewardTrack::PositionOf(float value) const {
    if (steps.empty()) return -1;
    const auto next = std::ranges::find_if(steps, [value](const Step& step) { return step.value > value; });
    const auto reached = static_cast<float>(next - steps.begin() - 1);
    if (next == steps.end()) return reached;
    const float from = next == steps.begin() ? 0 : std::prev(next)->value;
    return value > from ? reached + (value - from) / (next->value - from) : reached;
}

float RewardTrack::DistanceTo(float place) {
    Measure();
    const auto at = [this](int step) {
        return step < 0 || steps.empty() ? 0 : steps[std::min(step, StepCount() - 1)].distance;
    };
    const int before = static_cast<int>(std::floor(place));
    return glm::mix(at(before), at(before + 1), place - static_cast<float>(before));
}

void RewardTrack::SetProgress(float value) {
    progress = PositionOf(value);
    for (int step = 0; step < StepCount(); ++step) {
        const bool isReached = static_cast<float>(step) <= progress;
        engine::SceneObject& stop = *Row(step).Find("Stop");
        stop.GetComponent<engine::Image>()->SetPicture(isReached ? "UI/stop_reached" : "UI/stop");
        stop.Find("Label")->GetComponent<LocalizedTMPro>()->color =
            engine::Look::ColorNamed(isReached ? "textOnAccent" : "text");
    }
    ShowProgress();
}

void RewardTrack::ShowProgress() {
    const float distance = DistanceTo(progress), length = rows->Size()[Axis()];
    const float filled = !steps.empty() && progress >= static_cast<float>(StepCount() - 1) ? length : distance;
    fill->Place(Axis(), climbs ? 0 : length - filled, filled);
    if (!marker) return;
    const float size = marker->Size()[Axis()], middle = std::max(distance, size / 2);
    marker->Place(Axis(), (climbs ? middle : length - middle) - size / 2, size);
}

// ---------------------------------------------------------------- scrolling

float RewardTrack::ScrollPositionOf(float place) {
    const float distance = DistanceTo(place), length = view->ScrollableLength()[Axis()];
    if (length <= 0) return view->NormalizedPosition()[Axis()];
    const float share = std::clamp((distance - view->Viewport().Size()[Axis()] / 2) / length, 0.0f, 1.0f);
    return climbs ? share : 1 - share;
}

void RewardTrack::JumpTo(float place) {
    gliding.Kill();
    view->SetVelocity({0, 0});
    view->SetNormalizedPosition(Axis(), ScrollPositionOf(place));
}

void RewardTrack::GlideTo(float place) {
    constexpr float seconds = 0.6f;
    gliding.Kill();
    view->SetVelocity({0, 0});
    const float to = ScrollPositionOf(place);
    const auto scroll = [this](double position) { view->SetNormalizedPosition(Axis(), static_cast<float>(position)); };
    const float from = ExtensionMethods::GetGlideStart(*view, to, Axis());
    gliding = engine::Tween::Start(this, engine::Count(from, to, seconds, scroll).With(engine::Ease::OutCubic));
}

void RewardTrack::ShowWayBack() {
    const float away =
        (ScrollPositionOf(progress) - view->NormalizedPosition()[Axis()]) * view->ScrollableLength()[Axis()];
    const bool isOutOfSight = !IsGliding() && std::abs(away) > view->Viewport().Size()[Axis()] / 2;
    backUp->SetActive(isOutOfSight && away > 0);
    backDown->SetActive(isOutOfSight && away < 0);
}

void RewardTrack::OnLateUpdate() {
    if (view->IsDragging()) gliding.Kill();
    if (backUp) ShowWayBack();
}
