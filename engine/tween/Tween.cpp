/*
 * Plays sequences of motions, pauses and calls that live in a shared pool. A `Tween` is only a
 * handle with an index and a generation, and the building methods look up its sequence and add
 * steps to it. In each tween phase `PlayAll` passes the time to `Advance`, which runs the steps
 * that are due. A sequence that ends gets a new generation at once, so that old handles no longer
 * find it, but it becomes free for reuse only at the end of `PlayAll`.
 */
#include "engine/tween/Tween.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Loop.h"

#include <deque>
#include <limits>
#include <stdexcept>
#include <vector>

namespace engine {

struct Tween::Sequence {
    struct Step {
        float start = 0;
        Motion motion; // either this or `call` is set
        std::function<void()> call;
        enum { Waiting, Moving, Done } state = Waiting;
    };

    // Position in `Pool::all`, which stays the same through every reuse.
    std::uint32_t index = 0;
    // Starts at 1, because 0 marks a handle that refers to nothing.
    std::uint32_t generation = 1;
    bool active = false;
    bool hasPlayed = false;
    bool gameTime = false;
    // Tells a tween whose owner was destroyed from one that was started without an owner.
    bool owned = false;
    Ref<Object> owner;
    std::vector<Step> steps; // sorted by start
    std::function<void()> onComplete;
    float elapsed = 0;
    float length = 0;
    // Start of the latest appended step, or the end of the latest interval. `Join` places its
    // motion here.
    float lastStart = 0;

    bool IsOrphan() const { return owned && !owner; }
};

namespace {

/// Sequences are reused together with their memory, so that starting one rarely allocates any.
struct Pool {
    std::deque<Tween::Sequence> all; // a deque, whose elements don't move when it grows
    // Indices into `all`. Between calls, each sequence is in one of the two lists.
    std::vector<std::uint32_t> free, running;
};
// Created at first use and never deleted, so it can be used while static objects are being created
// or destroyed.
Pool& Shared() {
    static auto* pool = new Pool;
    return *pool;
}

// Takes the function by value, since it may end its own tween while it runs, which clears the
// sequence. Exceptions are logged here, so the steps that follow still play.
void Call(std::function<void()> call, const Ref<Object>& owner) {
    if (!call) return;
    try {
        call();
    } catch (...) {
        Log::CurrentException("Tween" + (owner ? " of " + owner->DebugName() : std::string()));
    }
}

} // namespace

// Initializing this constant registers `PlayAll` with the loop. The comma operator then yields the
// value true.
const bool Tween::playing = (Loop::Add(Loop::Phase::Tweens, &Tween::PlayAll), true);

Tween Tween::Start(Object* owner) {
    Pool& pool = Shared();
    if (pool.free.empty()) {
        // The new index is the old size: with three sequences in the pool, the fourth gets index
        // 3.
        pool.free.push_back(static_cast<std::uint32_t>(pool.all.size()));
        pool.all.emplace_back().index = pool.free.back();
    }
    Sequence& sequence = pool.all[pool.free.back()];
    pool.free.pop_back();
    pool.running.push_back(sequence.index);
    sequence.active = true;
    sequence.owner = owner;
    sequence.owned = owner != nullptr;

    Tween tween;
    tween.index = sequence.index;
    tween.generation = sequence.generation;
    return tween;
}

Tween::Sequence* Tween::Find(const Tween& tween) {
    // Must come before the lookup, because the index of an empty handle may not exist in the pool.
    if (tween.generation == 0) return nullptr;
    Sequence& sequence = Shared().all[tween.index];
    return sequence.generation == tween.generation ? &sequence : nullptr;
}

Tween::Sequence& Tween::Editable() const {
    Sequence* sequence = Find(*this);
    if (sequence == nullptr) throw std::logic_error("This tween has ended: start a new one");
    return *sequence;
}

Tween& Tween::Append(Motion motion) {
    Sequence& sequence = Editable();
    sequence.lastStart = sequence.length;
    return Join(std::move(motion));
}

Tween& Tween::Join(Motion motion) {
    Sequence& sequence = Editable();
    // After an append of 0.3 seconds and a join of 0.5, the length is 0.5, and the next append
    // starts there.
    sequence.length = std::max(sequence.length, sequence.lastStart + motion.seconds);
    sequence.steps.push_back({sequence.lastStart, std::move(motion), {}});
    return *this;
}

Tween& Tween::Append(std::function<void()> call) {
    Sequence& sequence = Editable();
    sequence.lastStart = sequence.length;
    // A call takes no time, so the length stays as it is, and a motion joined to it starts at the
    // same moment.
    sequence.steps.push_back({sequence.lastStart, {}, std::move(call)});
    return *this;
}

Tween& Tween::AppendInterval(float seconds) {
    Sequence& sequence = Editable();
    sequence.length += seconds;
    sequence.lastStart = sequence.length;
    return *this;
}

Tween& Tween::PrependInterval(float seconds) {
    Sequence& sequence = Editable();
    // Shifting every step by the same amount keeps them sorted.
    for (Sequence::Step& step : sequence.steps) step.start += seconds;
    sequence.length += seconds;
    sequence.lastStart += seconds;
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> call) {
    Editable().onComplete = std::move(call);
    return *this;
}

Tween& Tween::UseGameTime() {
    Editable().gameTime = true;
    return *this;
}

bool Tween::IsActive() const {
    const Sequence* sequence = Find(*this);
    // A tween whose owner is gone counts as ended even before the next `Advance` recycles it.
    return sequence != nullptr && !sequence->IsOrphan();
}

void Tween::Kill() {
    if (Sequence* sequence = Find(*this)) Recycle(*sequence);
}

void Tween::Complete() {
    // With infinite time every step is due and every motion shows its end, so the normal path does
    // all the work.
    if (Sequence* sequence = Find(*this)) Advance(*sequence, std::numeric_limits<float>::infinity());
}

void Tween::Recycle(Sequence& sequence) {
    // Skips 0 when the counter wraps around, as 0 means that a handle is empty.
    if (++sequence.generation == 0) ++sequence.generation;
    sequence.active = sequence.hasPlayed = sequence.gameTime = false;
    sequence.elapsed = sequence.length = sequence.lastStart = 0;
    sequence.owner = nullptr;
    sequence.onComplete = nullptr;
    // Keeps the vector's memory for the next use.
    sequence.steps.clear();
    // `PlayAll` returns the sequence to the pool. Nothing else may use it until then.
}

void Tween::Advance(Sequence& sequence, float seconds) {
    const std::uint32_t generation = sequence.generation;
    const auto hasEnded = [&] { return sequence.generation != generation; }; // a call may kill or complete the tween

    if (sequence.IsOrphan()) return Recycle(sequence);
    sequence.elapsed += seconds;
    // Uses an index and reads the size again each time, because a call may append steps to its own
    // tween.
    for (std::size_t i = 0; i < sequence.steps.size(); ++i) {
        Sequence::Step& step = sequence.steps[i];
        if (step.start > sequence.elapsed) break;
        if (step.state == Sequence::Step::Done) continue;
        if (step.call) {
            // Set before the call, so that a `Complete` inside it, which walks the steps again,
            // doesn't run this one twice.
            step.state = Sequence::Step::Done;
            // `step` must not be used after this: the call may have cleared the steps or moved
            // them by adding more.
            Call(std::move(step.call), sequence.owner);
            if (hasEnded()) return;
            if (sequence.IsOrphan()) return Recycle(sequence); // the call destroyed the tween's owner
            continue;
        }
        if (step.state == Sequence::Step::Waiting) step.motion.Begin();
        const float passed = sequence.elapsed - step.start;
        // A motion that starts at 0.5 and lasts 0.3 has passed 0.4 when 0.9 have elapsed, so this
        // is its last `Show`.
        step.state = passed >= step.motion.seconds ? Sequence::Step::Done : Sequence::Step::Moving;
        step.motion.Show(passed); // a setter may notify other code, which may end this tween
        if (hasEnded()) return;
        if (sequence.IsOrphan()) return Recycle(sequence);
    }
    if (sequence.elapsed < sequence.length) return;
    // The owner and the function are taken out first, because `Recycle` clears both.
    const Ref<Object> owner = sequence.owner;
    std::function<void()> complete = std::move(sequence.onComplete);
    Recycle(sequence); // the tween must no longer be active when it calls `onComplete`
    Call(std::move(complete), owner);
}

void Tween::PlayAll() {
    Pool& pool = Shared();
    const std::size_t count = pool.running.size(); // tweens that start during this loop play from the next frame on
    for (std::size_t i = 0; i < count; ++i) {
        Sequence& sequence = pool.all[pool.running[i]];
        if (!sequence.active) continue;
        // In its first frame, a tween shows its start, however long that frame took.
        const float seconds = !sequence.hasPlayed ? 0 : sequence.gameTime ? Time::Delta() : Time::UnscaledDelta();
        sequence.hasPlayed = true;
        try {
            Advance(sequence, seconds);
        } catch (...) {
            Log::CurrentException("Tween");
            if (sequence.active) Recycle(sequence); // it would fail again in every frame
        }
    }
    // Removed only after the loop, so that the positions it counts through stay valid. An ended
    // sequence can't be handed out again while `Advance` may still be looking at its generation.
    std::erase_if(pool.running, [&](std::uint32_t index) {
        if (pool.all[index].active) return false;
        pool.free.push_back(index);
        return true;
    });
}

} // namespace engine
