/*
 * Does calendar arithmetic on dates and turns them into storage keys. Both ways of getting today's
 * date convert a UTC clock to local time first. The key formats differ in order, padding and day
 * offset, so a reader must use the same format as the writer.
 */
#include "game/challenge/ChallengeDate.h"

#include "game/core/NbGameManager.h"

#include <chrono>

namespace {

/// Adds a leading zero to numbers up to 8, but not to 9.
std::string ShortPadded(int number) { return (number <= 8 ? "0" : "") + std::to_string(number); }

} // namespace

ChallengeDate ChallengeDate::Today() { return Of(NbGameManager::GetUtcNow().ToLocal()); }

ChallengeDate ChallengeDate::DeviceToday() { return Of(engine::DateTime{engine::Clock::SystemUtcTicks()}.ToLocal()); }

bool ChallengeDate::IsPossible() const {
    // The month is tested before the day, because DaysInMonth needs a valid month.
    return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= DaysInMonth();
}

int ChallengeDate::DaysInMonth() const {
    return static_cast<int>(static_cast<unsigned>((std::chrono::year(year) / month / std::chrono::last).day()));
}

ChallengeDate ChallengeDate::FirstOfMonth(int monthsLater) const {
    // Counts months from year 0, so that year ends need no special case: November 2024 plus 2 is
    // 24288 + 10 + 2 = 24300, which gives year 2025, month 1.
    const int months = year * 12 + month - 1 + monthsLater;
    return {months / 12, months % 12 + 1, 1};
}

std::string ChallengeDate::MonthName() const { return Midnight().Format("%B"); }

std::string ChallengeDate::GetChallengeKey() const { return fmt::format("{}{}{}", year, month, day); }

std::string ChallengeDate::FormatAsSaveKey() const {
    constexpr ChallengeDate paddedSince{2024, 11, 1};
    // 5 October 2024 becomes "2024105", but 5 November 2024 becomes "20241105".
    return *this < paddedSince ? GetChallengeKey() : fmt::format("{}{:02}{:02}", year, month, day);
}

std::string ChallengeDate::FormatAsMappingKey() const {
    return ShortPadded(day) + ShortPadded(month) + std::to_string(year);
}

// The day is lowered by one: 1 May 2024 becomes "00052024" and 10 May 2024 becomes "9052024".
std::string ChallengeDate::FormatAsMedalKey() const { return ChallengeDate{year, month, day - 1}.FormatAsMappingKey(); }
