/*
 * Runs tasks in forked processes, at most `jobs` at a time, and collects the bytes that each
 * returns. A child writes its answer to a temporary file that was opened before the fork, and the
 * parent reads it once the child has exited. The answers are in the order of the tasks, and that
 * of a failed task stays empty.
 */
#include "tools/league/Workers.h"

#include "engine/core/Log.h"
#include "engine/drawing/Audience.h"

#include <cstdio>
#include <map>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

[[noreturn]] void Work(const std::function<std::string(int)>& work, int task, std::FILE* answer) {
    engine::Audience::Set(false);
    engine::Log::SetLevel(engine::Log::Kind::Error);
    try {
        const std::string bytes = work(task);
        // Has to flush here, because _Exit doesn't. It also skips the exit handlers inherited from
        // the parent.
        if (std::fwrite(bytes.data(), 1, bytes.size(), answer) == bytes.size() && std::fflush(nullptr) == 0)
            std::_Exit(0);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
    }
    std::_Exit(1);
}

std::string ReadAll(std::FILE* file) {
    // Parent and child share the file position, which is at the end after writing.
    std::fseek(file, 0, SEEK_END);
    std::string bytes(std::ftell(file), '\0');
    std::rewind(file);
    bytes.resize(std::fread(bytes.data(), 1, bytes.size(), file));
    return bytes;
}

} // namespace

int Workers::Cores() { return static_cast<int>(std::max(std::thread::hardware_concurrency(), 1u)); }

std::vector<std::string> Workers::Run(int tasks, int jobs, const std::function<std::string(int)>& work) {
    struct Running {
        int task;
        std::FILE* answer;
    };
    std::map<pid_t, Running> running;
    std::vector<std::string> answers(tasks);
    for (int next = 0; next < tasks || !running.empty();) {
        if (next < tasks && std::ssize(running) < jobs) {
            std::fflush(nullptr); // or the new process would print the buffered text again
            std::FILE* answer = std::tmpfile();
            const pid_t process = answer != nullptr ? fork() : -1;
            if (process < 0) throw std::system_error(errno, std::generic_category(), "Can't start a process");
            if (process == 0) Work(work, next, answer);
            running[process] = {next++, answer};
            continue;
        }
        int status = 0;
        // If wait fails, it returns -1, which isn't a key, so nothing is extracted.
        const auto ended = running.extract(wait(&status));
        if (ended.empty()) throw std::system_error(errno, std::generic_category(), "Can't wait for a process");
        // The status is only 0 after a regular exit with code 0, not after a crash.
        if (status == 0) answers[ended.mapped().task] = ReadAll(ended.mapped().answer);
        std::fclose(ended.mapped().answer);
    }
    return answers;
}
