#pragma once

#include "engine/core/Ref.h"
#include "engine/tween/Motion.h"

#include <cstdint>
#include <functional>

namespace engine {

/// Refers to a running sequence of motions, pauses and calls. It plays automatically, from the next tween phase on:
///
///     opening.Kill();
///     opening = Tween::Start(this)
///                   .Append(ScaleTo(*panel, 1, 0.3f).With(Ease::OutBack))
///                   .Join(AlphaTo(*group, 1, 0.3f))
///                   .OnComplete([this] { FinishOpen(); });
///
/// A tween ends silently when its owner is destroyed, and ignores motions whose target is destroyed. It uses real time,
/// so that windows move while the game is paused. Call `UseGameTime` to change that.
class Tween {
public:
    Tween() = default;
    /// The owner is usually `this`. If it is null, the tween plays until it finishes or you end it.
    static Tween Start(Object* owner);
    static Tween Start(Object* owner, Motion motion) { return Start(owner).Append(std::move(motion)); }
    static Tween CallLater(Object* owner, float seconds, std::function<void()> call) {
        return Start(owner).AppendInterval(seconds).OnComplete(std::move(call));
    }

    // These build the sequence. None of their effects happen before the tween plays.
    Tween& Append(Motion motion); ///< Starts after everything that was added before.
    Tween& Join(Motion motion);   ///< Starts with what was appended last, or after it if that is an interval.
    Tween& AppendInterval(float seconds);
    Tween& PrependInterval(float seconds); ///< Delays everything that was added before.
    Tween& Append(std::function<void()> call);
    Tween& OnComplete(std::function<void()> call);
    Tween& UseGameTime();

    /// Returns whether the tween is still running.
    bool IsActive() const;
    /// Stops the tween where it is. It makes no more calls.
    void Kill();
    /// Jumps to the end: everything that is left happens now, in order, and the tween completes.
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
    std::uint32_t generation = 0; // 0 if this refers to no sequence
};

} // namespace engine
