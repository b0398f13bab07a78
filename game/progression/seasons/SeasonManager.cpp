/*
 * Finds the season for the current UTC month and moves its stored dates into the right years. The
 * name and dates go through `RunningSeason`, which picks an entry of the catalog by month and
 * passes it to `InYearOf`. The result isn't kept, so each call follows the clock. `Audit` checks
 * that the list covers two sample years without gaps.
 */
#include "game/progression/seasons/SeasonManager.h"

#include "engine/core/Text.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/core/texts/LocalizationManager.h"

#include <chrono>

using engine::DateTime;

namespace {

/// Loads the list of seasons from its file or, if that is empty, from the published settings.
AssetManager::Text LoadSeasonList() {
    const std::string& published = NbGameManager::settings.seasonData;
    const auto file = LoadedBundles::Find("data", "seasonData", LoadedBundles::Kind::Text);
    // A file that isn't found doesn't count as empty, so `LoadSeasonData` handles that case, even
    // if there are published settings.
    const bool isEmpty = file && engine::text::Trim(file.bundle->Read(file.asset).value()).empty();
    return isEmpty && !published.empty() ? published : AssetManager::LoadSeasonData();
}

Catalog<SeasonManager::SeasonList> seasonCatalog("data/seasonData", &LoadSeasonList);

DateTime InYear(DateTime date, int year) {
    // 29 February becomes 28 February in years that don't have it.
    const bool lacksTheDay = date.Month() == 2 && date.Day() == 29 && !std::chrono::year(year).is_leap();
    return DateTime::Of(year, date.Month(), lacksTheDay ? 28 : date.Day(), date.Hour(), date.Minute(), date.Second());
}

SeasonManager::SeasonData RunningSeason() {
    const auto& seasons = seasonCatalog.Get().Seasons;
    const DateTime now = NbGameManager::GetUtcNow();
    // The position in the list decides, not `SeasonNumber`: May reads index 4. If the list is too
    // short, the caller gets a season whose ticks are 0.
    if (now.Month() <= std::ssize(seasons)) return seasons[now.Month() - 1].InYearOf(now);
    if (!seasons.empty()) engine::Log::Warning("SeasonManager - season index was out of range");
    return {};
}

} // namespace

void SeasonManager::SeasonData::Describe(engine::Fields& f) {
    f("SeasonNumber", SeasonNumber)("SeasonName", SeasonName);
    f("SeasonEndTimeTicks", SeasonEndTimeTicks)("SeasonStartTimeTicks", SeasonStartTimeTicks);
}

SeasonManager::SeasonData SeasonManager::SeasonData::InYearOf(DateTime now) const {
    DateTime start = InYear({SeasonStartTimeTicks}, now.Year()), end = InYear({SeasonEndTimeTicks}, now.Year());
    // An end that isn't after the start means that the season spans New Year. For 15 December to
    // 15 January, 10 January 2027 moves the start to 2026, while 20 December 2027 moves the end to
    // 2028.
    if (end <= start && now < end) start = InYear({SeasonStartTimeTicks}, now.Year() - 1);
    else if (end <= start) end = InYear({SeasonEndTimeTicks}, now.Year() + 1);
    return {SeasonNumber, SeasonName, end.ticks, start.ticks};
}

void SeasonManager::SeasonList::Describe(engine::Fields& f) { f("Seasons", Seasons); }

void SeasonManager::SeasonList::Audit(CatalogCheck& check) const {
    if (!check.That(Seasons.size() == 12, "there are {} seasons for twelve months", Seasons.size())) return;
    for (const int year : {2027, 2028}) // 2028 is a leap year
        for (int month = 1; month <= 12; ++month) {
            // In December, 12 / 12 adds a year and 12 % 12 + 1 gives January. In May, 5 / 12 adds
            // nothing and the next month is 6.
            const DateTime first = DateTime::Of(year, month, 1),
                           next = DateTime::Of(year + month / 12, month % 12 + 1, 1);
            const SeasonData season = Seasons[month - 1].InYearOf(first);
            check.That(season.SeasonNumber == month, "season {} has the number {}", month, season.SeasonNumber);
            check.That(season.SeasonStartTimeTicks == first.ticks && season.SeasonEndTimeTicks == next.ticks,
                       "season {} leaves a gap in {}: it must last from its month's first midnight to the next's",
                       month, year);
        }
}

int SeasonManager::GetSeasonNumber() { return NbGameManager::GetUtcNow().Month(); }

std::string SeasonManager::GetSeasonName() {
    // End ticks of 0 mark the empty season from `RunningSeason`. The name itself comes from the
    // translations, not from `SeasonName`.
    if (RunningSeason().SeasonEndTimeTicks == 0) return {};
    return LocalizationManager::GetTextWithTag(fmt::format("Season{}", GetSeasonNumber()), {}, XMLDatabase::Data);
}

std::int64_t SeasonManager::GetSeasonStartTimeTicks() { return RunningSeason().SeasonStartTimeTicks; }
std::int64_t SeasonManager::GetSeasonEndTimeTicks() { return RunningSeason().SeasonEndTimeTicks; }
