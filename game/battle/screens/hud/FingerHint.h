#pragma once

#include "engine/scene/Component.h"
#include "game/ui/coach/ScreenTarget.h"

#include <optional>
#include <set>
#include <string_view>

class PointingHand;
class SpeechBubble;

namespace TDCore {

/// A hand that shows a newcomer who hesitates what he could do now: build, merge or upgrade. Whoever can do none of
/// these is shown the bin, until he has used it once. The hand never holds him up, and leaves when he moves or
/// something happens that he should see. Each advice has words once in a match.
class FingerHint : public engine::Component {
public:
    static constexpr int newcomerTrophies = 99;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Gesture {
        const char* caption;
        ScreenTarget from;
        std::optional<ScreenTarget> to; ///< Of a drag.
        bool isWayOut = false;
    };
    std::optional<Gesture> Choose() const;
    std::optional<Gesture> ChooseForNewcomer() const;
    std::optional<Gesture> FindMerge() const;
    std::optional<Gesture> FindUpgrade(int maxHammers) const;
    std::optional<Gesture> FindWayOut() const;
    engine::Routine Play(Gesture gesture);
    void Hide();

    engine::Ref<engine::SceneObject> buildButton, deck;
    engine::Ref<engine::SceneObject> binCorner; ///< The bin itself only appears while a tower is dragged.
    engine::Ref<PointingHand> hand;
    engine::Ref<SpeechBubble> bubble;

    float idleSeconds = 0, untilNextLook = 0;
    int lastPrice = 0;
    bool hasActed = false; ///< Since the last frame. Drumming on a grey button is no move.
    bool hasMerged = false;
    bool showsWayOut = false; ///< While `playing` runs.
    engine::RoutineHandle playing;
    std::set<std::string_view> said;
};

} // namespace TDCore
