#include "game/battle/match/stakes/CoopEntries.h"

#include "game/core/NbGameManager.h"
#include "game/core/settings/Experiments.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"

#include <charconv>

using engine::DateTime;

int CoopEntries::Count() { // the maximum is lower once the pass has ended
    return std::min(PlayerPrefsHandler::CoopModeCount.Get(), Maximum());
}

int CoopEntries::Maximum() {
    const int stored = PlayerPrefsHandler::MaxCoopMode.Get();
    const bool lacksPremium = stored == FlagFields::coopPlays && UserData::Instance()->IsBattlePassUnlocked();
    return lacksPremium ? FlagFields::coopPlaysWithPremium : stored;
}

void CoopEntries::IncreaseCoopCount(int by) {
    PlayerPrefsHandler::CoopModeCount.Set(std::clamp(Count() + by, 0, Maximum()));
}

DateTime CoopEntries::NextRefresh() {
    const std::string text = PlayerPrefsHandler::LastCoopModeTicks.Get();
    DateTime last; // stays in the distant past if the text can't be read
    std::from_chars(text.data(), text.data() + text.size(), last.ticks);
    if (Calendar::CorrectIfAhead(last.ticks)) PlayerPrefsHandler::LastCoopModeTicks.Set(std::to_string(last.ticks));
    return (Experiments::Value(EXP_REFRESH_MODE) == 1 ? last.Midnight() : last).AddDays(1);
}

void CoopEntries::RefreshIfDue() {
    const DateTime now = NbGameManager::GetUtcNow();
    if (IsFull() || now < NextRefresh()) return;
    PlayerPrefsHandler::CoopModeCount.Set(Maximum());
    PlayerPrefsHandler::LastCoopModeTicks.Set(std::to_string(now.ticks));
}
