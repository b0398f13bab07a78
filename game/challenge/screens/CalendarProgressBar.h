#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/RectTransform.h"
#include "game/challenge/ChallengeDate.h"

/// Counts the solved days of the month that the calendar shows against its milestones. Without any it is empty.
class CalendarProgressBar : public engine::Component {
public:
    struct ProgressMilestone {
        int numDays = -1;
        bool isLastDay = false; ///< It asks for all days of the month.
        engine::Picture markerIcon;

        void Describe(engine::Fields& f);
    };

    void Configure(ChallengeDate month);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void PlaceMilestones(int completedDays, int highestDay);

    std::vector<ProgressMilestone> milestones;
    engine::TemplateName milestoneTemplate;
    engine::Ref<engine::SceneObject> milestoneContainer; ///< As wide as the bar.
    /// Places of the layout's own for the first milestones. The others stand at their share of the bar.
    std::vector<engine::Ref<engine::RectTransform>> milestoneTransforms;
    bool leavesMilestonesToLayout = false;
};
