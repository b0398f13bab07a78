/*
 * Gathers a small record of recent activity and turns it into JSON on request. Game code reports
 * events, states, pauses and the two ends of the startup as they happen. Pauses go straight into
 * `report`, while events and states wait in two short lists. GetReport joins those lists, adds the
 * values of the moment and serializes the whole.
 */
#include "game/device/AndroidANRInfo.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/device/FrameRateController.h"

namespace {

constexpr std::size_t remembered = 5;

// A single instance is kept for the whole run. GetReport overwrites every field except the three
// about pauses, which OnApplicationPause maintains.
struct Report {
    std::string sceneName;
    bool isApplicationPause = false, isApplicationPausePS = false; // now, and before the last change
    std::string applicationPauseTime, anrTimeTicks;
    std::string playerStatEventQueueString, stateEventQueueString; // the oldest first
    float currentFrameRate = 0;
    std::string appTotalStartupTime;
    void Describe(engine::Fields& f) {
        f("sceneName", sceneName)("isApplicationPause", isApplicationPause);
        f("isApplicationPausePS", isApplicationPausePS)("applicationPauseTime", applicationPauseTime);
        f("anrTimeTicks", anrTimeTicks)("playerStatEventQueueString", playerStatEventQueueString);
        f("stateEventQueueString", stateEventQueueString)("currentFrameRate", currentFrameRate);
        f("appTotalStartupTime", appTotalStartupTime);
    }
} report;

std::vector<std::string> playerStatEvents, stateEvents;
// `startUpSeconds` stays 0 until EndAppStartUp has run, so an earlier report gives "0.00" as the
// startup time.
double startedAt = 0, startUpSeconds = 0;

std::string TimeOfDay() { return NbGameManager::GetUtcNow().Format("%H:%M:%S"); }

// Keeps the last five entries. When a sixth arrives, the first is dropped, so the list stays
// ordered from oldest to newest.
void Remember(std::vector<std::string>& list, std::string entry) {
    if (list.size() == remembered) list.erase(list.begin());
    list.push_back(std::move(entry));
}

std::string Joined(const std::vector<std::string>& list) {
    std::string joined;
    // Every entry is followed by a dash, including the last: "a" and "b" become "a-b-". An empty
    // list gives an empty string.
    for (const std::string& entry : list) joined += entry + "-";
    return joined;
}

} // namespace

void AndroidANRInfo::StartAppStartUp() { startedAt = engine::Clock::SteadySeconds(); }
void AndroidANRInfo::EndAppStartUp() { startUpSeconds = engine::Clock::SteadySeconds() - startedAt; }

void AndroidANRInfo::OnApplicationPause(bool isPause) {
    // The exchange stores the new state and returns the one before it. After a pause and a return,
    // the fields say false now and true before.
    report.isApplicationPausePS = std::exchange(report.isApplicationPause, isPause);
    // The time is cleared on return, so a filled field means that the game is still paused.
    report.applicationPauseTime = isPause ? TimeOfDay() : "";
}

void AndroidANRInfo::NewPlayerStatEvent(const std::string& name) { Remember(playerStatEvents, name); }
// The time follows the name without a separator, as in "Menu12:30:05". Player events are stored
// without a time.
void AndroidANRInfo::NewStateEvent(const std::string& name) { Remember(stateEvents, name + TimeOfDay()); }

std::string AndroidANRInfo::GetReport() {
    report.sceneName = engine::SceneManager::ActiveName();
    report.anrTimeTicks = TimeOfDay();
    report.playerStatEventQueueString = Joined(playerStatEvents);
    report.stateEventQueueString = Joined(stateEvents);
    report.currentFrameRate = FrameRateController::CurrentFrameRate();
    report.appTotalStartupTime = fmt::format("{:.2f}", startUpSeconds);
    return engine::ToJson(report);
}
