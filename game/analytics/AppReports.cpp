/*
 * Turns facts about storage, battery use and store ratings into analytics events. Each function
 * creates a `PlayerStat`, whose constructor fills in defaults for the player and the device, then
 * overwrites the slots that its event needs and sends it. Slots that aren't overwritten keep those
 * defaults.
 */
#include "game/analytics/AppReports.h"

#include "engine/platform/Folders.h"
#include "engine/window/Program.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkInfo.h"
#include "services/device/Device.h"

void Report::NotEnoughSpace() {
    using services::Device;
    constexpr std::int64_t megabyte = 1 << 20;
    std::error_code unknown;
    // With an error code this doesn't throw. If the query fails, both sizes are the largest
    // unsigned number, and the event says 17592186044415 megabytes.
    const auto disk = std::filesystem::space(engine::Folders::Data(), unknown);
    PlayerStat stat;
    stat.type = fmt::format("{}_{}", disk.available / megabyte, disk.capacity / megabyte);
    stat.type2 = fmt::format("{}_{}", Device::Model(), Device::MemoryMegabytes());
    // Rounds up, so a minimum of 100 megabytes and one byte is reported as 101.
    stat.gameMode = fmt::format("{}", (NbGameManager::settings.minimumSpace + megabyte - 1) / megabyte);
    stat.currentLevel = NbGameManager::IsOfflineMode ? 1 : 0;
    stat.moves = NbGameManager::IsOfflineMode ? 0 : NetworkInfo::GetNetworkType();
    stat.SendEvent(StatConsts::notEnoughStorage);
}

void Report::BatteryDrained(int minutes, float drain, float level) {
    PlayerStat stat;
    stat.counter = "battery level";
    stat.type = fmt::format("{}", minutes);
    stat.type2 = fmt::format("{}", drain);
    stat.gameMode = std::to_string(engine::Program::FrameRate() > 0 ? engine::Program::FrameRate() : 60);
    stat.gameMode2 = fmt::format("{}", level);
    stat.SendEvent(StatConsts::tutorialComplete);
}

void Report::RatingAsked(bool byStore) {
    PlayerStat stat;
    stat.counter = StatConsts::counterRate;
    stat.type = "impression";
    stat.type2 = byStore ? "native" : "fake";
    stat.SendEvent(StatConsts::rating);
}

void Report::StoreReviewStarted(bool succeeded) {
    PlayerStat stat;
    stat.counter = StatConsts::counterRate;
    stat.type = "rated_native";
    // Replaces the default number of empty chest slots: here 0 stands for success and 1 for
    // failure.
    stat.grantBalance = succeeded ? 0 : 1;
    stat.SendEvent(StatConsts::rating);
}
