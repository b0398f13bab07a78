#pragma once

#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <map>
#include <string>
#include <vector>

/// Progress in special events, and in events that count points.
struct EventFields {
    std::map<int, UserSpecialEventsData> userSpecialEventsData;
    std::map<int, UserSpecialEventsData> putAwayRuns; ///< The last suspended run of each kind of event.
    std::map<std::string, int> userSpecialEventsHistory;
    std::map<std::string, int> eventPoints;
    std::map<std::string, std::vector<int>> pointEventProgress;
};
