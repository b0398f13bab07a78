#include "game/persistence/files/DiskWriter.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "game/persistence/files/Journal.h"

#include <future>
#include <vector>

namespace {

using Jobs = std::vector<DiskWriter::Job>;
using Failures = std::vector<std::string>; ///< One for each job, empty if its text was stored.

Jobs gathered;

struct Running {
    Jobs jobs; ///< Read by the thread, so nothing may change them.
    std::function<void(bool)> done;
    std::future<Failures> failures;
};
std::unique_ptr<Running> running;

Failures Store(const Jobs& jobs) {
    Failures failures(jobs.size());
    std::vector<Journal::File> files;
    for (std::size_t i = 0; i < jobs.size(); ++i) {
        try {
            files.push_back({jobs[i].path, jobs[i].encode ? jobs[i].encode(jobs[i].text) : jobs[i].text});
        } catch (const std::exception& failure) {
            failures[i] = failure.what();
        }
    }
    try {
        Journal::Store(files);
    } catch (const std::exception& failure) {
        std::replace(failures.begin(), failures.end(), std::string(), std::string(failure.what()));
    }
    return failures;
}

} // namespace

void DiskWriter::Add(Job job) { gathered.push_back(std::move(job)); }

void DiskWriter::Commit(std::function<void(bool)> done) {
    if (gathered.empty()) return;
    Finish();
    auto commit = std::make_unique<Running>(std::exchange(gathered, {}), std::move(done));
    commit->failures = std::async(std::launch::async, &Store, std::cref(commit->jobs));
    running = std::move(commit);
}

bool DiskWriter::IsBusy() { return running != nullptr; }

std::optional<std::string> DiskWriter::FindPendingText(const std::filesystem::path& path) {
    if (!running) return std::nullopt;
    for (const Job& job : running->jobs)
        if (job.path == path) return job.text;
    return std::nullopt;
}

void DiskWriter::NotifyOwners() {
    if (running && running->failures.wait_for(std::chrono::seconds(0)) == std::future_status::ready) Finish();
}

void DiskWriter::Finish() {
    if (!running) return;
    const std::unique_ptr<Running> commit = std::move(running);
    const Failures failures = commit->failures.get();
    bool allSafe = true;
    for (std::size_t i = 0; i < failures.size(); ++i) {
        Job& job = commit->jobs[i];
        if (!failures[i].empty()) {
            allSafe = false;
            engine::Log::Error("Save Write Failed : {}: {}", job.path.filename().string(), failures[i]);
        }
        try {
            job.done(job, failures[i]);
        } catch (...) {
            engine::Log::CurrentException("Save");
        }
    }
    commit->done(allSafe);
}

void DiskWriter::Delete(const std::filesystem::path& path) {
    Finish();
    Journal::Forget(path);
    // Deletes the previous copy first, because a copy that is left without its file would be used instead.
    for (const auto& file : {engine::PreviousPath(path), path}) {
        std::error_code missing;
        std::filesystem::remove(file, missing);
    }
}
