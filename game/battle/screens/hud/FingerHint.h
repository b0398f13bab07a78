#pragma once

#include "engine/scene/Component.h"
#include "game/ui/coach/ScreenTarget.h"

#include <optional>
#include <set>
#include <string_view>

class PointingHand;
class SpeechBubble;

namespace TDCore {

/// A hand that shows hesitating newcomers what they could do now: build, merge or upgrade. It can also show the bin to
/// players who have never used it. The hand disappears when the player acts, or when something happens that they should
/// see. Each hint shows its text only once in a match.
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
        std::optional<ScreenTarget> to; ///< Where a drag ends.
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

    float idleSeconds = 0, untilNextCheck = 0;
    int lastPrice = 0;
    /// Whether the player has bought something since the last frame. Tapping a disabled button doesn't count.
    bool hasActed = false;
    bool hasMerged = false;
    bool showsWayOut = false; ///< Whether `playing` shows the bin.
    engine::RoutineHandle playing;
    std::set<std::string_view> said;
};

} // namespace TDCore
