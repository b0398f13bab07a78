#include "game/persistence/files/DiskWriter.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"

#include <atomic>
#include <condition_variable>
#include <list>
#include <mutex>
#include <thread>

namespace {

struct Entry {
    enum class State { Waiting, Writing, Done };
    DiskWriter::Job job;
    State state = State::Waiting;
    std::string failure;
};

/// Lives as long as the process: the last save comes when everything else has gone.
class Writer {
public:
    Writer() {
        std::thread([this] { Work(); }).detach();
    }

    void Add(DiskWriter::Job job) {
        {
            const std::lock_guard lock(mutex);
            entries.push_back({std::move(job)});
        }
        changed.notify_all();
    }

    std::optional<std::string> Newest(const std::filesystem::path& path) {
        const std::lock_guard lock(mutex);
        for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
            if (entry->job.path == path) return entry->job.text;
        return std::nullopt;
    }

    std::list<Entry> TakeDone() {
        if (!anyDone.exchange(false)) return {};
        std::list<Entry> done;
        const std::lock_guard lock(mutex);
        for (auto entry = entries.begin(); entry != entries.end();) {
            const auto next = std::next(entry);
            if (entry->state == Entry::State::Done) done.splice(done.end(), entries, entry);
            entry = next;
        }
        return done;
    }

    void WaitUntilIdle() {
        std::unique_lock lock(mutex);
        changed.wait(lock, [&] { return NextWaiting() == entries.end() && !writing; });
    }

private:
    std::list<Entry>::iterator NextWaiting() {
        return std::find_if(entries.begin(), entries.end(),
                            [](const Entry& each) { return each.state == Entry::State::Waiting; });
    }

    /// Answers why it failed.
    static std::string TryToWrite(const DiskWriter::Job& job) {
        if (job.anyFailed && *job.anyFailed) return job.path.filename().string() + " waits for the files before it";
        try {
            engine::WriteFile(job.path, job.encode(job.text), engine::PreviousCopy::Keep);
            return {};
        } catch (const std::exception& failure) {
            if (job.anyFailed) *job.anyFailed = true;
            return failure.what();
        }
    }

    void Work() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return NextWaiting() != entries.end(); });
            Entry& entry = *NextWaiting(); // stays in the list until it is done
            entry.state = Entry::State::Writing;
            writing = true;
            lock.unlock();
            std::string failure = TryToWrite(entry.job);
            lock.lock();
            entry.failure = std::move(failure);
            entry.state = Entry::State::Done;
            writing = false;
            anyDone = true;
            changed.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::list<Entry> entries;
    bool writing = false;
    std::atomic<bool> anyDone = false; // so that a frame without a save doesn't even take the lock
};

Writer& TheWriter() {
    static auto* writer = new Writer;
    return *writer;
}

} // namespace

void DiskWriter::Write(Job job) { TheWriter().Add(std::move(job)); }

std::optional<std::string> DiskWriter::OnItsWay(const std::filesystem::path& path) { return TheWriter().Newest(path); }

void DiskWriter::TellOwners() {
    for (Entry& entry : TheWriter().TakeDone()) {
        if (!entry.failure.empty()) engine::Log::Error("Save Write Failed : {}", entry.failure);
        try {
            entry.job.done(entry.job, entry.failure);
        } catch (...) {
            engine::Log::CurrentException("Save");
        }
    }
}

void DiskWriter::Finish() {
    TheWriter().WaitUntilIdle();
    TellOwners();
}
