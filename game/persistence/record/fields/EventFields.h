#pragma once

#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <map>
#include <string>
#include <vector>

/// Special events, and those that count points.
struct EventFields {
    std::map<int, UserSpecialEventsData> userSpecialEventsData;
    std::map<int, UserSpecialEventsData> putAwayRuns; ///< Of each kind, the last that the clock has ended.
    std::map<std::string, int> userSpecialEventsHistory;
    std::map<std::string, int> eventPoints;
    std::map<std::string, std::vector<int>> pointEventProgress;
};
