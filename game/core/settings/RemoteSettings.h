#pragma once

#include "game/core/diagnostics/ANRDetectorConfig.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// An experiment that live operations run, and the published key that holds the player's variant.
struct ExperimentMapping {
    std::string experiment; ///< The id, such as "A".
    std::string description;
    std::string stringname; ///< The published key, which the game uses to refer to the experiment.
    bool onlyNewUsers = false;
    void Describe(engine::Fields& f);
};

/// A popup that live operations show in the menu.
struct RemoteConfigPopup {
    bool isActive = false;
    std::string title, text;
    void Describe(engine::Fields& f);
};

/// Settings that live operations can change without an update, with their default values. Read them as
/// `NbGameManager::settings`. Published values are applied when they arrive, usually during start-up.
struct RemoteSettings {
    void Describe(engine::Fields& f); ///< Lists the published name of each setting.

    using Texts = std::vector<std::string>;
    using Shares = std::map<std::string, float>;

#define SETTING(Type, name, published, ...) Type name = __VA_ARGS__;
#define BOUNDED(Type, name, published, byDefault, least, most) Type name = byDefault;
#include "game/core/settings/RemoteSettings.inc"
#undef SETTING
#undef BOUNDED
};
