/*
 * Filters log lines by importance, prints them to the console and hands them to listeners. `Write`
 * calls the any-thread listeners at once; on the main thread it then calls the main-thread
 * listeners too, and on other threads it queues the line until `DeliverToMainThread` empties the
 * queue. One mutex guards the listeners, their numbers and the queue. It is released before a
 * listener runs, so listeners can call back into the log without a deadlock.
 */
#include "engine/core/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine::Log {
namespace {

struct Entry {
    int id;
    bool anyThread;
    // Shared, so that a call in progress keeps the function alive when `StopListening` removes the
    // entry.
    std::shared_ptr<const Listener> listener;
};
struct Line {
    Kind kind;
    std::string text, trace;
};

struct State {
    std::mutex mutex;
    std::vector<Entry> listeners;
    std::vector<Line> waiting;
    // Atomic because `Write` reads it without taking the mutex.
    std::atomic<Kind> level = Kind::Info;
    std::thread::id mainThread = std::this_thread::get_id();
    int nextId = 1;
};

State& Shared() {
    static auto* state = new State; // never destroyed, since other statics may still log
    return *state;
}
// Creates the state during static initialisation, which runs on the main thread.
const State& made = Shared();

int Importance(Kind kind) {
    switch (kind) {
    case Kind::Info: return 0;
    case Kind::Warning: return 1;
    // Errors, assertions and exceptions rank equally, so a level of any of these three keeps all
    // of them.
    default: return 2;
    }
}

const char* Label(Kind kind) {
    switch (kind) {
    case Kind::Error: return "error: ";
    case Kind::Assert: return "assert: ";
    case Kind::Warning: return "warning: ";
    case Kind::Exception: return "exception: ";
    case Kind::Info: break;
    }
    return "";
}

void Tell(bool anyThread, const Line& line) {
    // Copied under the lock and called after it; a listener that is removed in between still gets
    // this line.
    std::vector<std::shared_ptr<const Listener>> called;
    {
        std::lock_guard lock(Shared().mutex);
        for (const Entry& entry : Shared().listeners)
            if (entry.anyThread == anyThread) called.push_back(entry.listener);
    }
    for (const auto& listener : called) {
        try {
            (*listener)(line.kind, line.text, line.trace);
        } catch (...) {
            std::fputs("exception: a log listener failed\n", stderr); // logging it would call the listener again
        }
    }
}

int Listen(bool anyThread, Listener listener) {
    State& state = Shared();
    std::lock_guard lock(state.mutex);
    state.listeners.push_back({state.nextId, anyThread, std::make_shared<const Listener>(std::move(listener))});
    return state.nextId++;
}

} // namespace

void Write(Kind kind, std::string_view text, std::string_view trace) {
    State& state = Shared();
    if (Importance(kind) < Importance(state.level)) return;

    std::string printed = fmt::format("{}{}\n", Label(kind), text);
    if (!trace.empty()) printed += fmt::format("    {}\n", trace);
    std::fwrite(printed.data(), 1, printed.size(), kind == Kind::Info ? stdout : stderr);

    Line line{kind, std::string(text), std::string(trace)};
    // Comes before the prefix is added below, so these listeners get the text as it was logged.
    Tell(true, line);
    if (std::this_thread::get_id() == state.mainThread) {
        Tell(false, line);
        return;
    }
    line.text.insert(0, "[Threaded] "); // main-thread listeners get this line later than it was logged
    std::lock_guard lock(state.mutex);
    state.waiting.push_back(std::move(line));
}

void CurrentException(std::string_view where) {
    try {
        // Rethrows the exception being handled to find out its type; if there is none, this ends
        // the program.
        throw;
    } catch (const std::exception& error) {
        Write(Kind::Exception, fmt::format("{}: {}", where, error.what()));
    } catch (...) {
        Write(Kind::Exception, fmt::format("{}: unknown exception", where));
    }
}

void SetLevel(Kind leastImportant) { Shared().level = leastImportant; }

int ListenOnAnyThread(Listener listener) { return Listen(true, std::move(listener)); }
int ListenOnMainThread(Listener listener) { return Listen(false, std::move(listener)); }

void StopListening(int listener) {
    std::lock_guard lock(Shared().mutex);
    std::erase_if(Shared().listeners, [&](const Entry& entry) { return entry.id == listener; });
}

void DeliverToMainThread() {
    std::vector<Line> lines;
    {
        std::lock_guard lock(Shared().mutex);
        if (Shared().waiting.empty()) return;
        // Lines that other threads log during the delivery go into the emptied queue and wait for
        // the next call.
        lines.swap(Shared().waiting);
    }
    for (const Line& line : lines) Tell(false, line);
}

} // namespace engine::Log
