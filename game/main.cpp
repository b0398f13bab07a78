#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/drawing/Audience.h"
#include "engine/drawing/DrawnPictures.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "engine/window/Program.h"
#include "engine/window/Window.h"
#include "game/core/BuiltInContent.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/persistence/PlayerFolder.h"
#include "game/testers/panel/TestersPanel.h"
#include "game/testers/playtests/Utils.h"
#include "services/crashes/CrashMark.h"
#include "services/device/Terminal.h"
#include "services/links/IncomingLinks.h"
#include "services/notifications/NoticeCourier.h"

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <malloc.h>
#include <string_view>

using engine::SceneManager;

namespace {

/// Returns the most memory that this process has used so far.
double MostMegabytes() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == "VmHWM:") status >> kilobytes;
    return kilobytes / 1024;
}

/// Uses a separate folder, so that testing can't harm the account that the testers play with.
void UseTestersFolder() {
    const char* chosen = std::getenv("KORVANE_DATA");
    if (chosen == nullptr || *chosen == '\0')
        setenv("KORVANE_DATA", (engine::Folders::Data().string() + "-testers").c_str(), 1);
}

/// Starts the game without a window, and ends it after the menu's first frame. This measures and tests start-up.
int StartOnly() {
    constexpr double longest = 30; // seconds
    engine::Audience::Set(false);
    std::atomic<bool> failed = false;
    engine::Log::ListenOnAnyThread([&](engine::Log::Kind kind, const std::string&, const std::string&) {
        if (kind != engine::Log::Kind::Info && kind != engine::Log::Kind::Warning) failed = true;
    });
    const double started = engine::Clock::SteadySeconds();
    double last = started;
    bool menuIsOpen = false;
    while (!menuIsOpen && !failed && last - started < longest) {
        const bool menuIsLoaded = SceneManager::ActiveName() == "StandardMenu";
        const double now = engine::Clock::SteadySeconds();
        engine::Loop::Step(now - last);
        last = now;
        menuIsOpen = menuIsLoaded;
    }
    std::printf("%s after %.3f s, in %.0f MB\n", menuIsOpen ? "The menu is open" : "The start has failed",
                last - started, MostMegabytes());
    engine::Loop::Shutdown();
    return menuIsOpen && !failed ? 0 : 1;
}

} // namespace

int main(int argc, char** argv) {
    // Returns the memory of freed pictures and music to the system. By default, the allocator would soon keep it, with
    // gaps in between, in an arena for each thread.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_ARENA_MAX, 2);
    services::StopWaitingForTerminal();
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // so that a crash doesn't lose the last lines
    std::signal(SIGPIPE, SIG_IGN);            // a closed output must not end the match
    if (argc > 1 && std::string_view(argv[1]) == "--notices") return services::NoticeCourier::Run();
    BuiltInContent::Open();
    const auto hasFlag = [&](std::string_view flag) { return std::count(argv + 1, argv + argc, flag) > 0; };
    if (hasFlag("--testers")) UseTestersFolder();
    PlayerFolder::Open();
    const auto link =
        std::find_if(argv + 1, argv + argc, [](std::string_view each) { return each.starts_with("https://"); });
    if (link != argv + argc) {
        const bool isLeft = services::IncomingLinks::Leave(*link);
        if (PlayerFolder::GetState() == PlayerFolder::State::InUse) return isLeft ? 0 : 1; // the running game opens it
    }
    if (PlayerFolder::GetState() == PlayerFolder::State::Ready) {
        services::CrashMark::ReportLastRun();
        services::CrashMark::Watch();
        NbNetworkUtils::PostLastCrash();
    }
    if (hasFlag("--testers")) TestersPanel::Install();
    SceneManager::Load("Splash");
    if (hasFlag("--start-only")) return engine::Program::Leave(StartOnly());
    engine::DrawnPictures::KeepIn(engine::Folders::Cache() / "pictures");
    try {
        engine::Window::Open("Korvane", {540, 960});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    engine::Program::RunUnthrottled(2); // until the menu opens, but for 2 seconds at most
    engine::Program::Run();
    return engine::Program::Leave(NbPlayTests::Utils::ExitCode());
}
