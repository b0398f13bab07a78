#include "services/notifications/SessionTimer.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace services {
namespace {

/// Runs a program without a shell, and returns whether it succeeded. Kills it if it hangs, because the game waits for
/// it when quitting.
bool RunTimerProgram(std::vector<std::string> arguments) {
    using namespace std::chrono_literals;
    std::vector<char*> pointers;
    for (std::string& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);

    posix_spawn_file_actions_t silence;
    posix_spawn_file_actions_init(&silence);
    posix_spawn_file_actions_addopen(&silence, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&silence, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&silence, STDOUT_FILENO, STDERR_FILENO);
    // The child only gets the standard streams.
    posix_spawn_file_actions_addclosefrom_np(&silence, STDERR_FILENO + 1);
    pid_t child = 0;
    const int error = posix_spawnp(&child, pointers[0], &silence, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&silence);
    if (error != 0) return false;

    int status = -1;
    const auto deadline = std::chrono::steady_clock::now() + 10s;
    while (waitpid(child, &status, WNOHANG) == 0) {
        if (std::chrono::steady_clock::now() > deadline) kill(child, SIGKILL);
        std::this_thread::sleep_for(5ms);
    }
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

/// Returns the same name in every build, so that a newer game finds the timer of an older one.
std::string TimerNameOf(const std::filesystem::path& dataFolder) {
    std::uint32_t hash = 2166136261; // FNV-1a
    for (const unsigned char byte : dataFolder.string()) hash = (hash ^ byte) * 16777619;
    return fmt::format("korvane-notices-{:08x}", hash);
}

std::string OwnProgram() {
    std::error_code unknown;
    std::string path = std::filesystem::read_symlink("/proc/self/exe", unknown).string();
    constexpr std::string_view replaced = " (deleted)"; // an update has replaced the program while it runs
    if (path.ends_with(replaced)) path.resize(path.size() - replaced.size());
    return path;
}

} // namespace

bool SessionTimer::IsAvailable() {
    const char* session = std::getenv("XDG_RUNTIME_DIR");
    const char* programs = std::getenv("PATH");
    if (session == nullptr || programs == nullptr ||
        access(fmt::format("{}/systemd/private", session).c_str(), F_OK) != 0)
        return false;
    return std::ranges::any_of(engine::text::Split(programs, ':'), [](std::string_view folder) {
        return access(fmt::format("{}/systemd-run", folder).c_str(), X_OK) == 0;
    });
}

void SessionTimer::Set(const std::filesystem::path& dataFolder, const std::vector<Notice>& notices,
                       std::int64_t nowUtcTicks) {
    const std::string name = TimerNameOf(dataFolder);
    RunTimerProgram({"systemctl", "--user", "stop", name + "-*.timer"});
    if (notices.empty()) return;

    const std::int64_t earliest = std::ranges::min(notices, {}, &Notice::deliveryUtcTicks).deliveryUtcTicks;
    const engine::DateTime due = engine::DateTime{std::max(earliest, nowUtcTicks)}.AddSeconds(graceSeconds);
    // Each timer needs its own name: the program started by the last timer is still running when it sets the next one.
    // Calendar times also count while the machine sleeps.
    if (!RunTimerProgram({"systemd-run", "--user", "--quiet", "--collect",
                          fmt::format("--unit={}-{}", name, due.Format("%Y%m%d%H%M%S")),
                          "--on-calendar=" + due.Format("%Y-%m-%d %H:%M:%S UTC"), "--timer-property=AccuracySec=1s",
                          fmt::format("--setenv={}={}", folderVariable, dataFolder.string()), "--", OwnProgram(),
                          "--notices"}))
        engine::Log::Warning("Can't set the timer for reminders.");
}

} // namespace services
