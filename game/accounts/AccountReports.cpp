#include "game/accounts/AccountReports.h"

#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"

namespace {

/// Returns the first 95 characters of a text.
std::string CutForReport(const std::string& text) {
    constexpr int maxLetters = 95;
    int letters = 0;
    const auto isTooMany = [&](unsigned char byte) { return (byte & 0xc0) != 0x80 && ++letters > maxLetters; };
    return {text.begin(), std::ranges::find_if(text, isTooMany)};
}

PlayerStat AccountStat(const char* counter, const std::string& provider, const std::string& error,
                       const std::string& message = {}) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = provider;
    stat.gameMode = CutForReport(error);
    stat.gameMode2 = CutForReport(message);
    if (UserData::Available()) stat.price = static_cast<float>(UserData::Instance()->Arena());
    return stat;
}

constexpr const char* accountEvent = "Tutorial Complete";

} // namespace

void Report::StorageFailEvent(const std::string& error, const std::string& message, const std::string& path,
                              const std::string& task) {
    PlayerStat stat = AccountStat("storage_fail", gameServiceProvider, error, message);
    stat.type2 = task;
    stat.endState = path;
    stat.SendEvent(accountEvent);
}

void Report::AuthFailEvent(const std::string& provider, const std::string& error, const std::string& message) {
    AccountStat("auth_fail", provider, error, message).SendEvent(accountEvent);
}

void Report::DeleteEvent(const std::string& account) {
    AccountStat("delete_account", gameServiceProvider, account).SendEvent(accountEvent);
}
