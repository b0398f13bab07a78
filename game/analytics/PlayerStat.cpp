/*
 * Fills analytics events with defaults, names their slots and hands them over for delivery. The
 * constructor takes a snapshot of the player and the device, which the code that creates the event
 * can then overwrite. Both ways of sending lead to `EventDelivery::Send` and differ only in
 * whether the event is limited to the cloud.
 */
#include "game/analytics/PlayerStat.h"

#include "engine/core/Fields.h"
#include "game/analytics/EventDelivery.h"
#include "game/core/NbGameManager.h"
#include "game/device/FrameRateController.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"

#include <algorithm>

engine::Event<const PlayerStat&, const std::string&> PlayerStat::onSendPlayerStat;

PlayerStat::PlayerStat(bool useDefaultValues) {
    if (!useDefaultValues) return;
    language = NbGameManager::AppLanguage();
    appVersion = NbGameManager::AppVersion;
    rconfig3 = NbGameManager::Rconfig();
    adType = fmt::format("{:.2f}", FrameRateController::CurrentFrameRate());
    // Without a player record, the slots below stay zero or empty, but those for language,
    // version, experiments and frame rate are already set.
    if (!UserData::Available()) return;
    const UserData& player = *UserData::Instance();
    moves = player.TotalTrophies();
    score = player.PremiumCurrency();
    currentBalance = player.FreemiumCurrency();
    grantBalance = countEmptyChestSlots != nullptr ? countEmptyChestSlots() : 0;
    adUnitId = player.userDataInfo.identity.firebaseUniqueId;
}

// These keys are what the services receive, and `EventDelivery` looks slots up by them, so `type2`
// must stay "type_2" there as well. `currency` comes last because "highestLevel" is inserted
// before the final value.
void PlayerStat::Describe(engine::Fields& f) {
    f("counter", counter)("type", type)("type_2", type2)("game_mode", gameMode)("game_mode_2", gameMode2);
    f("end_state", endState)("boss_info", bossInfo)("currentlevel", currentLevel)("price", price)("moves", moves);
    f("score", score)("currentBalance", currentBalance)("grantBalance", grantBalance)("ad_type", adType);
    f("ad_error", adError)("ad_unit_id", adUnitId)("ad_action", adAction)("ad_ready", adReady)("language", language);
    f("app_version", appVersion)("levels_version", levelsVersion)("kingdom", kingdom)("rconfig3", rconfig3);
    f("currency", currency);
}

// Keys stay unique: adding one again replaces its value and keeps its position.
void PlayerStat::AddParameter(std::string key, std::string value) {
    const auto known =
        std::find_if(parameters.begin(), parameters.end(), [&](const auto& each) { return each.first == key; });
    if (known != parameters.end()) known->second = std::move(value);
    else parameters.emplace_back(std::move(key), std::move(value));
}

void PlayerStat::SendEvent(const std::string& eventName) const { EventDelivery::Send(*this, eventName, false); }
void PlayerStat::SendFirebaseEvent(const std::string& eventName) const { EventDelivery::Send(*this, eventName, true); }
