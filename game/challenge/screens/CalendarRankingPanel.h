#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/challenge/CalendarIOManager.h"
#include "game/core/texts/LocText.h"

/// A rank in the tournament: its medal, the number of days won, and what the next rank requires.
class CalendarRankingPanel : public engine::Component {
public:
    struct Standing {
        std::string name;
        bool isMonthRanking = true;
        int rank = 0; ///< As returned by `CalendarIOManager::RankOf`.
        CalendarInfoData progress;
    };

    static engine::Picture MedalOf(int rank);

    void Show(const Standing& standing);
};
