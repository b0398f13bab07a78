#include "game/device/AndroidANRInfo.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/device/FrameRateController.h"

namespace {

constexpr std::size_t remembered = 5;

struct Report {
    std::string sceneName;
    float currentFrameRate = 0;
    std::vector<std::string> playerStatEvents, stateEvents; // the oldest first
    void Describe(engine::Fields& f) {
        f("sceneName", sceneName)("currentFrameRate", currentFrameRate);
        f("playerStatEvents", playerStatEvents)("stateEvents", stateEvents);
    }
} report;

void Remember(std::vector<std::string>& list, std::string entry) {
    if (list.size() == remembered) list.erase(list.begin());
    list.push_back(std::move(entry));
}

} // namespace

void AndroidANRInfo::NewPlayerStatEvent(const std::string& name) { Remember(report.playerStatEvents, name); }
void AndroidANRInfo::NewStateEvent(const std::string& name) {
    Remember(report.stateEvents, name + " " + NbGameManager::GetUtcNow().Format("%H:%M:%S"));
}

std::string AndroidANRInfo::GetReport() {
    report.sceneName = engine::SceneManager::ActiveName();
    report.currentFrameRate = FrameRateController::CurrentFrameRate();
    return engine::ToJson(report);
}
