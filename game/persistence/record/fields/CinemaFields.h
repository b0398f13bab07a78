#pragma once

#include "engine/core/Fields.h"

#include <cstdint>
#include <string>
#include <vector>

/// One slot of the path of rewarded ads.
struct CinemaEntry {
    std::string Type;
    std::string Id;
    int Amount = 0;
    bool Claimed = false, Unlocked = false;
    int PathUid = 0, PathIndex = 0;
    void Describe(engine::Fields& f);
};

/// The path of rewarded ads.
struct CinemaFields {
    std::vector<CinemaEntry> cinemaEntries;
    int currentCinemaUid = 0, currentCinemaIndex = 0, currentCinemaTheme = 0, cinemaPathsRemaining = 0;
    std::int64_t lastCinemaReset = 0, nextCinemaReset = 0;
    bool isFirstCinema = true, hasSeenCinema = false;
};
