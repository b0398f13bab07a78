#include <benchmark/benchmark.h>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

// Runs the real program without a window, with its bundles cached, from the process's start to the menu's first frame.

namespace {

namespace fs = std::filesystem;

/// Runs the game once. Returns the most memory that it has used, in megabytes. The game has to report this itself,
/// since the system's value for a child includes the memory of the process that started it.
double StartTheGame(const fs::path& program, const fs::path& data) {
    setenv("KORVANE_DATA", data.c_str(), 1);
    setenv("KORVANE_PROGRAM", program.c_str(), 1);
    std::FILE* output = popen("exec \"$KORVANE_PROGRAM\" --start-only 2>&1", "r");
    double megabytes = 0;
    char line[512];
    while (output != nullptr && std::fgets(line, sizeof(line), output) != nullptr)
        std::sscanf(line, "The menu is open after %*f s, in %lf MB", &megabytes);
    if (output == nullptr || pclose(output) != 0) throw std::runtime_error("The game doesn't reach its menu");
    return megabytes;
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
