/*
 * Works out the times and prices of a chest in a slot and lists its saved fields.
 * InitializeAttributes takes duration, base cost and sprite from the chest type and has to run
 * before the time methods mean anything. The stored start plus the duration gives the end, from
 * which both the remaining time and the price during a countdown follow. Nothing here ends a
 * countdown; the values just change as the clock moves on.
 */
#include "game/progression/chests/ChestSlotInfo.h"

#include "engine/core/Fields.h"
#include "game/core/Constants.h"
#include "game/core/NbGameManager.h"

#include <algorithm>
#include <cmath>
#include <fmt/core.h>

using engine::Clock;

namespace {

struct Unlock {
    int seconds, gems;
};

Unlock UnlockOf(Chests::ChestType type) {
    using enum Chests::ChestType;
    using namespace Constants;
    constexpr int hour = 3600;
    switch (type) {
    case WoodenChest:
    case TutorialLightningChestFirst:
    case TutorialLightningChest: return {secondsToOpenTutorial, 1};
    case SilverChest: return {hoursToOpenSilver * hour, costToOpenSilver};
    case GoldChest: return {hoursToOpenGold * hour, costToOpenGold};
    case GiantChest: return {hoursToOpenGiant * hour, costToOpenGiant};
    case MagicalChest: return {hoursToOpenMagical * hour, costToOpenMagical};
    case LegendaryChest: return {hoursToOpenLegendary * hour, costToOpenLegendary};
    // Also serves as the fallback for types without a case of their own.
    default: return {hoursToOpenPlatinum * hour, costToOpenPlatinum};
    }
}

} // namespace

void ChestSlotInfo::InitializeAttributes() {
    const Unlock unlock = UnlockOf(chestId);
    timeToOpen = unlock.seconds;
    costToOpen = unlock.gems;
    pathToSprite = Chests::GetChestSprite(chestId);
}

std::int64_t ChestSlotInfo::CountdownEndTime() const { return countdownStartTime + timeToOpen * Clock::ticksPerSecond; }

int ChestSlotInfo::TimeRemainingInSeconds() const {
    // The division drops fractions toward zero, so the result turns negative only a full second
    // after the end. The clamp keeps a start far from now from overflowing the int.
    const std::int64_t seconds = (CountdownEndTime() - NbGameManager::GetUtcNowTicks()) / Clock::ticksPerSecond;
    return static_cast<int>(std::clamp<std::int64_t>(seconds, INT32_MIN, INT32_MAX));
}

/// During a countdown, opening costs two gems for each of the last four quarters of an hour, and one for each quarter
/// before them.
int ChestSlotInfo::GetCostToOpen() const {
    if (!inCountdown) return costToOpen;
    const auto ticks = static_cast<double>(CountdownEndTime() - NbGameManager::GetUtcNowTicks());
    // Started quarters count in full: 100 minutes left make 7 quarters and cost 7 + 4 = 11 gems,
    // and 20 minutes make 2 and cost 4. Past the end the price stays at 1. For a queued chest the
    // wait before its start is included.
    const int quarters = static_cast<int>(std::ceil(ticks / (15 * Clock::ticksPerMinute)));
    return std::max(1, quarters + std::min(quarters, 4));
}

std::string ChestSlotInfo::ToString() const {
    return fmt::format("slotId: {} - chestId: {} - arenaId: {} - loadedFromSave: {} - readyToOpen: {} - inCountdown: {}"
                       " - isNew: {} - countdownStartTime: {} - pathToSprite: {} - costToOpen: {} - timeToOpen: {}"
                       " - specialCardGrantId: {} - specialCardGrantQuantity: {}",
                       slotId, static_cast<int>(chestId), arenaId, loadedFromSave, readyToOpen, inCountdown, isNew,
                       countdownStartTime, pathToSprite, costToOpen, timeToOpen, specialCardGrantId,
                       specialCardGrantQuantity);
}

void ChestSlotInfo::Describe(engine::Fields& f) {
    f("slotId", slotId)("chestId", chestId)("arenaId", arenaId)("loadedFromSave", loadedFromSave);
    f("readyToOpen", readyToOpen)("inCountdown", inCountdown)("inQueue", inQueue)("isNew", isNew);
    // The sprite, cost and duration are written too, but ChestSaveContainer sets them anew from
    // the chest type after loading.
    f("countdownStartTime", countdownStartTime)("pathToSprite", pathToSprite)("costToOpen", costToOpen);
    f("timeToOpen", timeToOpen)("specialCardGrantId", specialCardGrantId);
    f("specialCardGrantQuantity", specialCardGrantQuantity);
}

void ChestSlotInfos::Describe(engine::Fields& f) { f("slots", slots); }
