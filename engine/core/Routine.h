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
/// Pass values, not references, into a routine, and never use a capturing lambda as one.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        Wait wait;
        Routine* called = nullptr; ///< A routine to run before this one continues.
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

    /// Waiting for another routine runs it inside this one. If it throws, the exception is rethrown here.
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

/// Waits for the next frame. The routine resumes after that frame's updates.
inline WaitAwaiter NextFrame() { return {}; }
/// These wait for a number of seconds: in game time, which is scaled and can be paused, or in real time.
inline WaitAwaiter Seconds(double seconds) { return {{Wait::Kind::GameTime, seconds, {}}}; }
inline WaitAwaiter RealSeconds(double seconds) { return {{Wait::Kind::RealTime, seconds, {}}}; }
/// Waits for the end of a frame's drawing phase.
inline WaitAwaiter EndOfFrame() { return {{Wait::Kind::EndOfFrame, 0, {}}}; }
/// Waits for a number of seconds in the game's simulation, which advances in fixed steps and can be paused. The routine
/// resumes in the step in which the time is up. Any excess is deducted from its next `StepSeconds`, so that a chain of
/// such waits stays on time.
inline WaitAwaiter StepSeconds(double seconds) { return {{Wait::Kind::Steps, seconds, {}}}; }
inline WaitAwaiter NextStep() { return StepSeconds(0); }
/// A condition that a routine waits for. If a lambda captures anything with a destructor, give the lambda a name:
///
///     const auto isLoaded = [load] { return load->IsDone(); };
///     co_await Until(isLoaded);
///
/// Some compilers destroy the captures twice if the lambda is inside the `co_await` expression.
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

/// Checks the condition once a frame. Doesn't wait at all if the condition is already true.
struct UntilAwaiter : WaitAwaiter {
    bool await_ready() const { return wait.condition(); }
};
inline UntilAwaiter Until(Condition condition) { return {{{Wait::Kind::Condition, 0, std::move(condition.question)}}}; }

/// Refers to a started routine, so that you can stop it or wait for it.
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

/// Runs all started routines. The frame loop calls `ResumeAfterUpdate` and `ResumeAtEndOfFrame` in every frame.
class RoutineRunner {
public:
    /// Starts a routine and runs it up to its first wait. It stops when the owner's object is deactivated or destroyed.
    static RoutineHandle Start(Component* owner, Routine routine);
    static void StopAllOf(const Component* owner);

    static void ResumeAfterUpdate();
    static void ResumeAtEndOfFrame();
    // The game's simulation calls these in each of its steps: `CountStep` at the beginning, and `ResumeInStep` when it
    // is the routines' turn.
    static void CountStep();
    static void ResumeInStep();
    /// Frees stopped routines. Call this before you free destroyed objects: the routines' variables may refer to them.
    static void FreeStopped();
    static std::size_t Count();

private:
    /// Runs a routine until it waits or finishes.
    static void Run(const std::shared_ptr<RoutineHandle::State>& state);
    static void ResumeWhere(bool (*chosen)(Wait::Kind));
};

} // namespace engine
