#pragma once

#include "engine/core/Ref.h"
#include "engine/tween/Motion.h"

#include <cstdint>
#include <functional>

namespace engine {

/// Names a running sequence of motions, pauses and calls. It plays by itself, from the next tween phase on:
///
///     opening.Kill();
///     opening = Tween::Start(this)
///                   .Append(ScaleTo(*panel, 1, 0.3f).With(Ease::OutBack))
///                   .Join(AlphaTo(*group, 1, 0.3f))
///                   .OnComplete([this] { FinishOpen(); });
///
/// It ends without a word when its owner is gone. A motion whose target is gone is passed over.
/// Time is real time, so that windows move while the game stands still; `UseGameTime` changes that.
class Tween {
public:
    Tween() = default;
    /// The owner is who the calls belong to, usually `this`. Null: nobody's; it always runs to its end.
    static Tween Start(Object* owner);
    static Tween Start(Object* owner, Motion motion) { return Start(owner).Append(std::move(motion)); }
    static Tween CallLater(Object* owner, float seconds, std::function<void()> call) {
        return Start(owner).AppendInterval(seconds).OnComplete(std::move(call));
    }

    // Building it. Nothing of this happens before the sequence plays.
    Tween& Append(Motion motion); ///< After all there is so far.
    Tween& Join(Motion motion);   ///< Together with what was appended last.
    Tween& AppendInterval(float seconds);
    Tween& PrependInterval(float seconds); ///< Everything there is so far comes later.
    Tween& Append(std::function<void()> call);
    Tween& OnComplete(std::function<void()> call);
    Tween& UseGameTime();

    /// It has neither finished nor been killed.
    bool IsActive() const;
    /// Stops it where it is. Nothing more is called.
    void Kill();
    /// Jumps to its end: whatever is left happens now, in order, and it completes.
    void Complete();

    struct Sequence;

private:
    static Sequence* Find(const Tween& tween);
    Sequence& Editable() const;
    static void Advance(Sequence& sequence, float seconds);
    static void Recycle(Sequence& sequence);
    static void PlayAll();
    static const bool playing;

    std::uint32_t index = 0;
    std::uint32_t generation = 0; // 0: none
};

} // namespace engine
