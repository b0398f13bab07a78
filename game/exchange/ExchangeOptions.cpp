// The testers' options for the card exchange.

#include "game/core/testers/Option.h"
#include "game/exchange/ExchangeSettings.h"
#include "game/persistence/record/UserData.h"

namespace {

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

struct {
    bool commons = false, rares = false, epics = false, legendaries = true, usesGems = true;
    int cost = 40;
} wantedInputs;

ExchangeSettingsCatalog& Edited() { return ExchangeSettings::Current().settings; }

void SetExchangeInputOverrides() {
    const auto& [commons, rares, epics, legendaries, usesGems, cost] = wantedInputs;
    ExchangeSettings::Current().OverrideInputs(commons, rares, epics, legendaries, cost, usesGems);
}

// The settings are read only once, so options that use them wait until the published ones have arrived.
const testers::Option exchangeOptions[] = {
    {"Exchange",
     "SetExchangeDayOfWeek",
     [] { return static_cast<Weekday>(Edited().exchangeDayOfWeek); },
     [](Weekday day) { Edited().exchangeDayOfWeek = static_cast<int>(day); },
     {.announced = "exchangeDay", .needs = &UserData::FinishedLoading}},
    {"Exchange",
     "ExchangeEnabled",
     [] { return Edited().exchangeEnabled; },
     [](bool on) { Edited().exchangeEnabled = on; },
     {.announced = "_exchangeEnabled", .needs = &UserData::FinishedLoading}},
    {"Exchange", "AcceptCommons", &wantedInputs.commons, {.announced = "_acceptCommons"}},
    {"Exchange", "AcceptRares", &wantedInputs.rares, {.announced = "_acceptRares"}},
    {"Exchange", "AcceptEpics", &wantedInputs.epics, {.announced = "_acceptEpics"}},
    {"Exchange", "AcceptLegendaries", &wantedInputs.legendaries, {.announced = "_acceptLegendaries"}},
    {"Exchange", "UsesGems", &wantedInputs.usesGems, {.announced = "_usesGems"}},
    {"Exchange", "Cost", &wantedInputs.cost, {.min = 0, .announced = "_cost"}},
};
const testers::Action exchangeActions[] = {
    {"Exchange",
     "ResetExchangeUses",
     [] { UserData::Instance()->SetExchangeCount(0); },
     {.needs = &UserData::FinishedLoading}},
    {"Exchange", "SetExchangeInputOverrides", &SetExchangeInputOverrides, {.needs = &UserData::FinishedLoading}},
};

} // namespace
