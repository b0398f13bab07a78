#pragma once

#include "engine/core/Ref.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

class Component;

/// What a running routine waits for.
struct Wait {
    enum class Kind { NextFrame, GameTime, RealTime, EndOfFrame, Steps, Condition };
    Kind kind = Kind::NextFrame;
    double seconds = 0;
    std::function<bool()> condition;
};

/// A function that runs over many frames:
///
///     Routine Hud::FadeOut() {
///         while (alpha > 0) { alpha -= Time::Delta(); co_await NextFrame(); }
///     }
///
/// Pass values, not references, into a routine, and never make a capturing lambda one.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        Wait wait;
        Routine* called = nullptr; ///< The routine that this one waits for.
        std::exception_ptr error;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    /// Waiting for another routine runs it inside this one; its failure is thrown here.
    struct Awaiter {
        Routine& routine;
        bool await_ready() const noexcept { return !routine.handle; }
        void await_suspend(Handle caller) noexcept { caller.promise().called = &routine; }
        void await_resume() {
            if (routine.handle && routine.handle.promise().error)
                std::rethrow_exception(routine.handle.promise().error);
        }
    };
    Awaiter operator co_await() && { return {*this}; }
    Awaiter operator co_await() & { return {*this}; }

private:
    friend class RoutineRunner;
    explicit Routine(Handle handle) : handle(handle) {}
    Handle handle;
};

struct WaitAwaiter {
    Wait wait;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle caller) { caller.promise().wait = std::move(wait); }
    void await_resume() const noexcept {}
};

/// The routine goes on in the next frame, after the updates.
inline WaitAwaiter NextFrame() { return {}; }
/// Seconds of game time, which is scaled and can stand still.
inline WaitAwaiter Seconds(double seconds) { return {{Wait::Kind::GameTime, seconds, {}}}; }
inline WaitAwaiter RealSeconds(double seconds) { return {{Wait::Kind::RealTime, seconds, {}}}; }
/// After drawing, before the next frame.
inline WaitAwaiter EndOfFrame() { return {{Wait::Kind::EndOfFrame, 0, {}}}; }
/// Seconds of the game's simulation, which counts in fixed steps and can be held. The routine goes on in the step in
/// which the time is over, and what that was too late is taken off its next such wait: a chain of them keeps time.
inline WaitAwaiter StepSeconds(double seconds) { return {{Wait::Kind::Steps, seconds, {}}}; }
inline WaitAwaiter NextStep() { return StepSeconds(0); }
/// A question that a routine waits for. One that owns something needs a name of its own:
///
///     const auto isLoaded = [load] { return load->IsDone(); };
///     co_await Until(isLoaded);
///
/// Written inside the `co_await`, its captures would be destroyed twice: a fault of g++ 12.
class Condition {
public:
    template <class F>
    requires(std::is_invocable_r_v<bool, F> && !std::is_same_v<std::remove_cvref_t<F>, Condition>)
        Condition(F&& question)
        : question(std::forward<F>(question)) {
        static_assert(std::is_lvalue_reference_v<F> || std::is_trivially_copyable_v<F>,
                      "Give this lambda a name first");
    }
    std::function<bool()> question;
};

/// Asked once a frame. A condition that holds at once doesn't wait.
struct UntilAwaiter : WaitAwaiter {
    bool await_ready() const { return wait.condition(); }
};
inline UntilAwaiter Until(Condition condition) { return {{{Wait::Kind::Condition, 0, std::move(condition.question)}}}; }

/// Remembers a started routine, to stop it or to wait for it.
class RoutineHandle {
public:
    bool IsRunning() const;
    void Stop();

    struct State;
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<State> state) : state(std::move(state)) {}

private:
    friend class RoutineRunner;
    std::weak_ptr<State> state;
};
inline UntilAwaiter Until(RoutineHandle finished) {
    const auto isOver = [finished = std::move(finished)] { return !finished.IsRunning(); };
    return Until(isOver);
}

/// Runs all started routines. The frame loop calls the `Resume...` functions at their place in the frame.
class RoutineRunner {
public:
    /// Runs at once up to the first wait. Ends with the owner's object becoming inactive or destroyed.
    static RoutineHandle Start(Component* owner, Routine routine);
    static void StopAllOf(const Component* owner);

    static void ResumeAfterUpdate();
    static void ResumeAtEndOfFrame();
    // The game's simulation calls these in each of its steps: one as the step begins, one where routines have their
    // turn.
    static void CountStep();
    static void ResumeInStep();
    /// What stopped routines hold goes before the objects that they ran on.
    static void FreeStopped();
    static std::size_t Count();

private:
    /// Steps a routine until it waits for something or ends.
    static void Run(const std::shared_ptr<RoutineHandle::State>& state);
    static void ResumeWhere(bool (*chosen)(Wait::Kind));
};

} // namespace engine
