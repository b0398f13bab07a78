#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <stdexcept>
#include <string>
#include <sys/resource.h>
#include <sys/wait.h>
#include <vector>

// The real program without a window, from the start of its process to the menu's first frame, with its bundles cached.

namespace {

namespace fs = std::filesystem;

/// Runs it once. Answers the most memory that it held, in megabytes.
double StartTheGame(const fs::path& program, const fs::path& data) {
    const std::string variable = "KORVANE_DATA=" + data.string();
    std::vector<char*> environment = {const_cast<char*>(variable.c_str()), nullptr};
    std::vector<char*> arguments = {const_cast<char*>(program.c_str()), const_cast<char*>("--start-only"), nullptr};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addopen(&actions, 1, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_addopen(&actions, 2, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    const int error = posix_spawn(&process, program.c_str(), &actions, nullptr, arguments.data(), environment.data());
    posix_spawn_file_actions_destroy(&actions);
    int result = 0;
    rusage usage{};
    if (error != 0 || wait4(process, &result, 0, &usage) != process || result != 0)
        throw std::runtime_error("The game doesn't reach its menu");
    return static_cast<double>(usage.ru_maxrss) / 1024;
}

void GameStart(benchmark::State& state) {
    const fs::path program = fs::canonical("/proc/self/exe").parent_path() / "korvane";
    const fs::path data = fs::temp_directory_path() / "korvane-start-bench";
    double megabytes = StartTheGame(program, data); // the first start fills the cache
    for (auto _ : state) megabytes = StartTheGame(program, data);
    state.counters["MB"] = megabytes;
    fs::remove_all(data);
}
BENCHMARK(GameStart)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

} // namespace
