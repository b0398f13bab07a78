#pragma once

#include "engine/core/DateTime.h"
#include "game/persistence/record/fields/CinemaFields.h"

#include <array>

class CatalogCheck;

enum class CinemaTheme { None = 0, Generic = 1, Attack = 2, Economy = 3, Support = 4 };

/// What is behind the nine curtains. Players find the entries in this order, whichever curtain they open.
struct CinemaPath {
    static constexpr int length = 9;

    int uid = 0;
    int weight = 0;
    std::string cardPool = "BasicCardPool";
    /// "Gems:20", "Coins:500", "CardRare:3", "Chest:GoldChest_2" (type and arena), or "X" for a strike.
    std::array<std::string, length> tokens;

    CinemaEntry Entry(int index) const;
    void Describe(engine::Fields& f);
};

/// The cinema's paths for each theme, and when players get a new one.
struct AdCinemaCatalog {
    bool cinemaEnabled = true;
    float cinemaMinTrophies = 600;
    bool requireCompletionToRefresh = true;
    /// Days until the player gets new paths. Only used if the player's record has no time for the next reset.
    int refreshDaysNonpayer = 7, refreshDaysPayer = 30;
    int refreshCountNonpayer = 2, refreshCountPayer = 1;  ///< New paths for each reset, one after the other.
    std::vector<int> themeCyclePayer, themeCycleNonpayer; ///< A theme for each day.

    /// Returns an empty catalog if the content has no cinema.
    static const AdCinemaCatalog& Current();

    const CinemaPath* GetPathByUid(int uid, CinemaTheme theme) const;
    /// Draws a path by weight. Returns 0 if the theme has none.
    int GetRandomNewPath(CinemaTheme theme) const;
    /// Returns the price in gems for opening all remaining curtains.
    int RevealCost(CinemaTheme theme) const { return ThemeOf(theme).revealCost; }

    /// Returns the theme for the day of `now`, or `None` if there is no cycle.
    CinemaTheme GetThemeCycleIndex(engine::DateTime now, bool isPayer) const;
    /// Returns when the cinema's next day begins.
    engine::DateTime NextBoundary(engine::DateTime now) const { return CycleStart().AddDays(DaysSinceStart(now) + 1); }

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;

private:
    struct Theme {
        int revealCost = 1000;
        std::vector<CinemaPath> paths;
        void Describe(engine::Fields& f);
    };
    const Theme& ThemeOf(CinemaTheme theme) const { return themes.at(static_cast<std::size_t>(theme)); }
    engine::DateTime CycleStart() const;
    int DaysSinceStart(engine::DateTime now) const;
    void AuditPath(const CinemaPath& path, int revealCost, CatalogCheck& check) const;

    std::array<Theme, 5> themes; ///< Indexed by `CinemaTheme`.
    std::string cycleStart; ///< Such as "2024,1,29,5,0,0": the first day, and the time in UTC at which each day begins.
};
