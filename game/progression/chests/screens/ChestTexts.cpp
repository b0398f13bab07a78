#include "game/progression/chests/screens/ChestTexts.h"

#include "game/core/texts/CountdownText.h"
#include "game/core/texts/LocText.h"
#include "game/ui/widgets/PriceButton.h"

#include <fmt/core.h>

std::string ChestTexts::Time(int seconds) { return WriteCountdown(seconds, CountdownFormat::HoursAndMinutes); }

std::string ChestTexts::Next(int seconds) {
    return LocText("txtNextChest", {std::to_string(seconds / 3600), std::to_string(seconds / 60 % 60)}).Get();
}

std::string ChestTexts::Gems(int price) { return PriceButton::TextOf(Price::Gems(price)); }

std::string ChestTexts::Arena(int arenaId) { return LocText("txtArenaNumber", {std::to_string(arenaId + 1)}).Get(); }
