/*
 * Runs the real game frame by frame under a test clock and feeds it input as window events. Nearly
 * everything comes down to `PlayFrames`, which advances the clock, steps the loop and then checks
 * the log, so an unexpected error is reported close to the frame that caused it. Waiting, tapping
 * and loading only repeat such frames. The clock, folders, scene loop and failure reporter are
 * shared by the whole process, so only one driver can be in use at a time.
 */
#include "tests/support/GameDriver.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Task.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiScreen.h"
#include "engine/window/Window.h"
#include "engine/world/Camera.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/core/BuiltInContent.h"
#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/PlayerFolder.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/ui/framework/NbModal.h"
#include "services/cloud/CloudClient.h"

#include <SDL_hints.h>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <pthread.h>
#include <thread>
#include <unistd.h>

using namespace engine;

namespace {

// Unless a test framework sets its own reporter, a failure ends the process at once, without
// running destructors. The driver's destructor reports failures too, so a reporter must not throw.
std::function<void(const std::string&)> report = [](const std::string& failure) {
    std::fprintf(stderr, "FAILED: %s\n", failure.c_str());
    std::_Exit(1);
};

std::filesystem::path NewFolder() {
    // `mkdtemp` replaces the X's in place, so the name has to be a writable string.
    std::string name = (std::filesystem::temp_directory_path() / "korvane-play-XXXXXX").string();
    if (mkdtemp(name.data()) == nullptr) throw std::runtime_error("Can't create a folder for the player's data");
    return name;
}

/// Threads don't survive a fork. So the backend inside the game finishes its work before a fork, and both processes
/// start it again afterwards. Only the game's own thread needs this: other threads only fork to start a program, as
/// SDL's sound does if there is a display but no session bus.
void RestBeforeFork() {
    // The two IDs are equal only on the main thread of the process.
    if (gettid() == getpid()) services::CloudClient::Instance().StopLocalBackend();
}
const int restsBeforeForks = pthread_atfork(&RestBeforeFork, {}, {});

bool menuChecksHaveRun = false;
const StartupCheck lastCheck{StartupCheck::Step::MilestoneQuests, [] { menuChecksHaveRun = true; }};

} // namespace

GameDriver::GameDriver(Settings settings) : frameSeconds(settings.frameSeconds) {
    // This can run on any thread, so it only stores the text under the lock. The game's thread
    // reports it later, in `CheckLog`.
    listener = Log::ListenOnAnyThread([this](Log::Kind kind, const std::string& text, const std::string&) {
        if (kind == Log::Kind::Warning || kind == Log::Kind::Info || toleratesErrors) return;
        const std::lock_guard lock(mutex);
        errors.push_back(text);
    });
    Loop::RestartForTest();
    // Only a folder created here is remembered as `ownFolder` and deleted at the end. A folder
    // given by the caller stays, so that another driver can carry on with the same player.
    if (settings.dataFolder.empty()) settings.dataFolder = ownFolder = NewFolder();
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE); // tests are silent
    // The root must be set before the content and the player's folder are opened.
    Folders::SetRoot(settings.dataFolder);
    BuiltInContent::Open();
    PlayerFolder::Open();
    Clock::SetForTest(settings.utcTicks, 1000);
    Random::Decoration().Seed(static_cast<std::uint32_t>(settings.seed));
    NbRandom::SetGlobalSeed(settings.seed);
    StartupCheck::showsWindows = false;        // tests of the start-up windows switch this on again
    Session::SurfacedPointEvent = true;        // or the point event's window would open in such tests
    NbGameManager::settings.tutorialList = 1;  // skips the lessons; tests of new players set 0
    PlayerProfileForm::hasAskedForName = true; // or guests who are past the lessons would first be asked for a name
}

// Shutting down can still log errors, so the log is checked after it and before listening stops.
// Whatever is then left in `expected` never occurred. The player's folder is closed before it is
// deleted, and a failed deletion is ignored.
GameDriver::~GameDriver() {
    if (!hasQuit) Loop::Shutdown();
    CheckLog();
    for (const std::string& text : expected) report("Expected error missing from the log: " + text);
    Log::StopListening(listener);
    Clock::EndTest();
    PlayerFolder::Close();
    std::error_code leftBehind;
    if (!ownFolder.empty()) std::filesystem::remove_all(ownFolder, leftBehind);
}

void GameDriver::PlayFrames(int count) {
    if (hasQuit) throw std::logic_error("The game has been closed");
    for (int i = 0; i < count; ++i) {
        // Let answers arrive in the next frame, however slow the disk is.
        services::CloudClient::Instance().WaitForAnswers();
        Clock::AdvanceForTest(frameSeconds);
        Loop::Step(frameSeconds);
        CheckLog();
    }
}

void GameDriver::Wait(double realSeconds) {
    // This is game time, which the frames themselves advance. With frames of 0.25 seconds, a wait
    // of 1 second plays four of them.
    for (const double end = Time::Real() + realSeconds; Time::Real() < end;) PlayFrames();
}

void GameDriver::WaitUntil(const std::function<bool()>& test, double atMostSeconds, std::string_view what) {
    // Game time passes faster than real time here, but other threads and a server still need real time, and more of it
    // on a busy machine.
    using RealClock = std::chrono::steady_clock;
    constexpr std::chrono::minutes patience(2);
    const double end = Time::Real() + atMostSeconds;
    const auto realEnd = RealClock::now() + patience;
    // The test comes first, so no frame is played if it already holds.
    while (!test()) {
        const bool isLate = Time::Real() > end, othersWork = Task::AnyRunning() || DiskWriter::IsBusy();
        // Passing the limit in game time isn't final while other threads are working or a server
        // is in use. Then the wait goes on for up to two real minutes from its start. Without
        // either, it fails as soon as it is late.
        const bool mayStillCome = (othersWork || std::getenv("KORVANE_SERVER")) && RealClock::now() < realEnd;
        if (isLate && !mayStillCome) throw std::runtime_error("Timed out while waiting for " + std::string(what));
        // Frames would otherwise race ahead of the work they wait for. Once late, the longer pause
        // leaves more of the processor to others.
        if (isLate || othersWork) std::this_thread::sleep_for(std::chrono::milliseconds(isLate ? 10 : 1));
        PlayFrames();
    }
}

void GameDriver::LoadScene(const std::string& name) {
    const std::shared_ptr<SceneLoad> load = SceneManager::LoadInBackground(name);
    WaitUntil([&] { return load->IsDone(); }, 10, "the scene " + name);
    PlayFrames();
}

void GameDriver::PostEvent(WindowEvent event) {
    WindowEvents::Post(std::move(event));
    // Every event gets a frame of its own, so a tap's press and release are never handled in the
    // same frame.
    PlayFrames();
}

void GameDriver::Press(glm::vec2 place, int finger) {
    PostEvent({.kind = WindowEvent::Kind::PointerDown, .pointer = finger, .position = place});
}
void GameDriver::Move(glm::vec2 place, int finger) {
    PostEvent({.kind = WindowEvent::Kind::PointerMove, .pointer = finger, .position = place});
}
void GameDriver::Release(glm::vec2 place, int finger) {
    PostEvent({.kind = WindowEvent::Kind::PointerUp, .pointer = finger, .position = place});
}

void GameDriver::Tap(glm::vec2 place) {
    Press(place);
    Release(place);
}

void GameDriver::Drag(glm::vec2 from, glm::vec2 to, double seconds) {
    Press(from);
    // Makes one move per frame: 0.25 seconds with frames of 0.0625 give four moves, at 25, 50, 75
    // and 100 percent of the way. There is at least one, so even a drag of no duration reaches its
    // target.
    const int steps = std::max(1, static_cast<int>(seconds / frameSeconds));
    for (int i = 1; i <= steps; ++i) Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
    Release(to);
}

void GameDriver::Drag(std::string_view path, glm::vec2 by, double seconds) {
    // The position is in window coordinates, so a positive y in `by` drags downwards.
    const glm::vec2 from = PositionOf(path);
    Drag(from, from + by, seconds);
}

void GameDriver::Type(std::string text) { PostEvent({.kind = WindowEvent::Kind::Text, .text = std::move(text)}); }

void GameDriver::PressKey(Key key) {
    PostEvent({.kind = WindowEvent::Kind::KeyDown, .key = key});
    PostEvent({.kind = WindowEvent::Kind::KeyUp, .key = key});
}

void GameDriver::StartGame() {
    // An earlier game in this process may have set the flag, and the wait below would then end too
    // soon.
    menuChecksHaveRun = false;
    LoadScene("Splash");
    WaitUntil([] { return NbGameManager::currentStage == LoadingStage::EndOfStartup; }, 30, "the menu");
    // A chest or lesson that opens by itself delays the menu's checks.
    WaitUntil([] { return menuChecksHaveRun || NbModal::ModalOpen() || SceneManager::ActiveName() != "StandardMenu"; });
    Wait(0.5); // until the menu can be touched
}

void GameDriver::Pause(bool paused) { PostEvent({.kind = WindowEvent::Kind::Pause, .on = paused}); }
void GameDriver::Focus(bool focused) { PostEvent({.kind = WindowEvent::Kind::Focus, .on = focused}); }

void GameDriver::Quit() {
    Loop::Shutdown();
    // Keeps the destructor from shutting the loop down twice, and makes `PlayFrames` refuse to go
    // on.
    hasQuit = true;
    CheckLog();
}

SceneObject& GameDriver::Find(std::string_view path) const {
    if (SceneObject* found = SceneManager::FindObject(path)) return *found;
    throw std::runtime_error("There is no active object " + std::string(path));
}

glm::vec2 GameDriver::PositionOf(std::string_view path) const {
    SceneObject& object = Find(path);
    const auto* rect = object.GetComponent<RectTransform>();
    if (rect == nullptr) throw std::runtime_error(object.Path() + " isn't part of the UI");
    const glm::vec2 middle = rect->ScreenRect().Center();
    const SceneObject* hit = UiScreen::ObjectAt(middle);
    // Whatever takes touches at the middle has to belong to this object. Otherwise a tap would
    // land on something else, and the test would fail later with a less helpful message.
    if (hit == nullptr || !hit->IsBelow(object))
        throw std::runtime_error(
            object.Path() + " can't be touched: " + (hit ? hit->Path() + " covers it" : "nothing there takes touches"));
    // In a window 720 pixels high, a UI height of 700 becomes 20 pixels from the top.
    return {middle.x, static_cast<float>(Window::Size().y) - middle.y}; // the UI's y axis points up
}

glm::vec2 GameDriver::WorldToScreen(const glm::vec3& point) const {
    if (Camera::Main() == nullptr) throw std::runtime_error("No camera shows the world");
    return Camera::Main()->GetView().ToPixels(point);
}

std::string GameDriver::TextOf(std::string_view path) const {
    if (const auto* label = Find(path).GetComponentInChildren<Label>()) return label->VisibleText();
    throw std::runtime_error(std::string(path) + " has no text");
}

void GameDriver::SavePicture(const std::filesystem::path& path) const { Window::SavePicture(path); }

void GameDriver::ExpectError(std::string text) {
    const std::lock_guard lock(mutex);
    expected.push_back(std::move(text));
}

void GameDriver::CheckLog() {
    std::vector<std::string> unexpected;
    {
        const std::lock_guard lock(mutex);
        for (std::string& error : errors) {
            // A part of the message is enough for a match. Each expected text excuses one error
            // and is then used up, so an error that occurs twice has to be expected twice.
            const auto known = std::find_if(expected.begin(), expected.end(), [&](const std::string& text) {
                return error.find(text) != std::string::npos;
            });
            if (known == expected.end()) unexpected.push_back(std::move(error));
            else expected.erase(known);
        }
        errors.clear();
    }
    // Reports only after the lock is released. A reporter that logs an error would otherwise enter
    // the listener and wait for the lock forever.
    for (const std::string& error : unexpected) report("Unexpected error in the log: " + error);
}

void GameDriver::ReportFailuresTo(std::function<void(const std::string&)> reporter) { report = std::move(reporter); }
