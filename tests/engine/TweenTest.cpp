/*
 * Steps the loop by frames of chosen lengths and checks what tweens leave behind. Tests start
 * tweens on an owner, advance them with Frames, then compare the box's transform and the string
 * told, to which callbacks append words, so that it shows which calls came and in what order. A
 * tween's first frame only shows its start, so tests spend one frame before time counts. The
 * easing and curve tests need no loop and call their objects directly.
 */
#include "engine/tween/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class Owner : public Component {};

struct Tweens : testing::Test {
    Owner* owner = SceneObject::Create("Owner")->AddComponent<Owner>();
    SceneObject& box = *SceneObject::Create("Box");
    std::string told;
    // Keeps the pointer and not the letters, so the word must outlive the tween, as a literal
    // does.
    std::function<void()> Tell(const char* word) {
        return [this, word] { told += word; };
    }
    float Size() const { return box.transform.LocalScale().x; }
    static void Frames(std::initializer_list<double> lengths) {
        for (const double seconds : lengths) Loop::Step(seconds);
    }
};

TEST_F(Tweens, SequencePlaysPartsInOrder) {
    Tween tween = Tween::Start(owner)
                      .Append(Tell("start "))
                      .Append(ScaleTo(box, 3, 1).With(Ease::Linear))
                      .Join(MoveLocallyTo(box, {4, 0, 0}, 2).With(Ease::Linear))
                      .Append(Tell("moved "))
                      .PrependInterval(0.5f)
                      .OnComplete(Tell("done"));
    box.transform.SetLocalScale(2); // each part starts from the value that it finds when its turn comes
    Frames({5, 0.25});              // the first frame only shows the start
    EXPECT_EQ(told, "");
    // After the wait of 0.5, time 1.0 is half a second into the parts: the scale is 2 + (3 - 2) *
    // 0.5 and x is 4 * 0.5 / 2.
    Frames({0.75});
    EXPECT_EQ(told, "start ");
    EXPECT_FLOAT_EQ(Size(), 2.5f);
    EXPECT_FLOAT_EQ(box.transform.LocalPosition().x, 1);
    EXPECT_TRUE(tween.IsActive());
    // Time is now 2.5, the wait of 0.5 plus the joined move of 2 seconds, which outlasts the scale
    // and so decides when "moved" is told.
    Frames({1.5});
    EXPECT_EQ(told, "start moved done");
    EXPECT_EQ(Size(), 3);
    EXPECT_FALSE(tween.IsActive());
}

TEST_F(Tweens, LongFramePlaysAllParts) {
    Tween::Start(owner).Append(ScaleTo(box, 5, 1)).Append(Tell("a")).Append(ScaleTo(box, 1, 1)).OnComplete(Tell("b"));
    Frames({0, 10});
    EXPECT_EQ(told, "ab");
    EXPECT_EQ(Size(), 1);
}

TEST_F(Tweens, KillStaysAndCompleteJumpsToEnd) {
    Tween killed = Tween::Start(owner, ScaleTo(box, 3, 1).With(Ease::Linear)).OnComplete(Tell("never"));
    Frames({0, 0.5});
    killed.Kill();
    Frames({1});
    EXPECT_FLOAT_EQ(Size(), 2);

    Tween completed = Tween::Start(owner, ScaleTo(box, 9, 1)).Append(Tell("call ")).OnComplete(Tell("done"));
    // No frame has run for this tween yet, so Complete itself must set the end value and make both
    // calls.
    completed.Complete();
    EXPECT_EQ(Size(), 9);
    EXPECT_EQ(told, "call done");
    killed.Kill(); // calls have no effect once a tween has ended
    completed.Complete();
    EXPECT_EQ(told, "call done");
}

TEST_F(Tweens, TurnTheShortWayButKeepFullTurns) {
    // From -6 to 4 is a turn of 10 degrees whose middle, -1, reads as 359, while 0 to 360 must
    // pass 180 instead of standing still.
    for (const auto& [from, to, halfway] : {std::array{-6.0f, 4.0f, 359.0f}, {0, 360, 180}}) {
        box.transform.SetLocalAngles({0, 0, from});
        Tween::Start(owner, TurnLocallyTo(box, {0, 0, to}, 0.2f).With(Ease::Linear));
        Frames({0, 0.1});
        EXPECT_NEAR(box.transform.LocalAngles().z, halfway, 0.1);
        Frames({0.1, 0.1});
    }
}

TEST_F(Tweens, EndWithOwnerAndSkipLostTargets) {
    Tween::Start(owner, ScaleTo(*owner->object, 2, 1)).OnComplete(Tell("orphan"));
    // This tween belongs to the box, so it outlives its target and still completes.
    Tween::Start(&box, ScaleTo(*owner->object, 2, 1)).OnComplete(Tell("next"));
    Tween::Start(owner).Append([this] { Destroy(owner->object); }).Append(Tell("orphan")).OnComplete(Tell("orphan"));
    Frames({0, 0.5, 0.5});
    EXPECT_EQ(told, "next");
}

TEST_F(Tweens, UseGameTimeOrRealTime) {
    Time::SetScale(0);
    Tween::CallLater(owner, 1, Tell("real"));
    Tween::CallLater(owner, 1, Tell("game")).UseGameTime();
    Frames({0, 1, 1});
    EXPECT_EQ(told, "real");
    Time::SetScale(2);
    // Half a second at scale 2 is the one game second that the call waits for; the frames at scale
    // 0 added nothing.
    Frames({0.5});
    EXPECT_EQ(told, "realgame");
}

TEST_F(Tweens, CallbacksMayKillStartOrFail) {
    // Declared before it is started, because the callback captures it by reference and replaces it
    // while the first tween is running.
    Tween tween;
    tween = Tween::Start(owner)
                .Append([] { throw std::runtime_error("expected"); })
                .Append([&] {
                    tween.Kill();
                    tween = Tween::Start(owner, ScaleTo(box, 7, 0)).OnComplete(Tell("second"));
                })
                .Append(Tell("never"));
    Frames({0, 0});
    EXPECT_EQ(told, "second");
    EXPECT_EQ(Size(), 7);
}

TEST(Easings, BeginAndEndExactly) {
    struct Case {
        const char* name;
        float quarter, threeQuarters;
    };
    // The Back easings leave the range from 0 to 1 on their way, so only the ends must be exact.
    // The last case writes a straight line as keys and has to match Linear.
    for (const Case& each : {Case{"Linear", 0.25f, 0.75f},
                             {"InQuad", 0.0625f, 0.5625f},
                             {"OutQuad", 0.4375f, 0.9375f},
                             {"InOutCubic", 0.0625f, 0.9375f},
                             {"InBack", -0.06414f, 0.18259f},
                             {"OutBack", 0.81741f, 1.06414f},
                             {"InOutBack", -0.09968f, 1.09968f},
                             {"0 0 1 1, 0.5 0.5 1 1, 1 1 1 1", 0.25f, 0.75f}}) {
        Easing easing;
        easing.FromText(each.name);
        EXPECT_EQ(easing(0), 0) << each.name;
        EXPECT_EQ(easing(1), 1) << each.name;
        EXPECT_NEAR(easing(0.25f), each.quarter, 1e-4) << each.name;
        EXPECT_NEAR(easing(0.75f), each.threeQuarters, 1e-4) << each.name;
    }
    Easing easing;
    EXPECT_THROW(easing.FromText("InOutFoo"), std::invalid_argument);
    EXPECT_THROW(easing.FromText("0 0, 0 1"), std::invalid_argument);
}

TEST(Curves, PassThroughTheirKeys) {
    const Curve curve("1 2, 2 4, 4 0");
    EXPECT_EQ(curve.At(0), 2);
    EXPECT_EQ(curve.At(2), 4);
    EXPECT_EQ(curve.At(9), 0);
    EXPECT_GT(curve.At(1.5f), 3); // smooth, so it bulges before the peak
    EXPECT_EQ(Curve(curve.ToText()), curve);
}

} // namespace
