#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace engine {
class Fields;
}

/// An analytics event: fixed slots that each kind of event uses in its own way. To send one from a rule, add a function
/// to `Report`, beside the other reports about the same topic.
///
///     PlayerStat stat;
///     stat.counter = "menu";
///     stat.type = "new_user";
///     stat.SendEvent("Join Group");
class PlayerStat {
public:
    /// With `useDefaultValues`, fills in the slots that describe the player and the device.
    explicit PlayerStat(bool useDefaultValues = true);

    std::string counter; ///< Usually the family of the event, such as "currency_grant".
    std::string type, type2;
    std::string gameMode, gameMode2;
    std::string endState;
    std::string bossInfo;
    std::int32_t currentLevel = 0;
    float price = 0;
    std::int32_t moves = 0;          ///< By default the player's trophies.
    std::int32_t score = 0;          ///< By default the player's gems.
    std::int32_t currentBalance = 0; ///< By default the player's coins.
    std::int32_t grantBalance = 0;   ///< By default the number of empty chest slots.
    std::string adType;              ///< By default the frame rate.
    std::string adError;
    std::string adUnitId; ///< By default the player's account or chosen name.
    std::string adAction;
    std::string adReady;
    std::string language;
    std::string appVersion;
    std::string levelsVersion;
    std::string kingdom;
    std::string rconfig3; ///< The summary of the player's experiments.
    std::string currency;

    void AddParameter(std::string key, std::string value);
    const std::vector<std::pair<std::string, std::string>>& Parameters() const { return parameters; }

    /// Sends a copy, so this object can be changed and sent again. Events wait in a queue until the services that
    /// receive them are ready.
    void SendEvent(const std::string& eventName) const;
    /// Sends the event only to the cloud's own analytics.
    void SendFirebaseEvent(const std::string& eventName) const;

    /// Returns the default of `grantBalance`. Set by the code for chests.
    inline static int (*countEmptyChestSlots)() = nullptr;

    /// Raised for every event that is sent, with its name.
    static engine::Event<const PlayerStat&, const std::string& /*eventName*/> onSendPlayerStat;

    void Describe(engine::Fields& f);

private:
    std::vector<std::pair<std::string, std::string>> parameters;
};
