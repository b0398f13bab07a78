#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/RectTransform.h"
#include "game/challenge/ChallengeDate.h"

/// Shows how many days of the displayed month are solved, relative to its milestones. Empty if there are no milestones.
class CalendarProgressBar : public engine::Component {
public:
    struct ProgressMilestone {
        int numDays = -1;
        bool isLastDay = false; ///< The milestone requires all days of the month.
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
    engine::Ref<engine::SceneObject> milestoneContainer; ///< Lies over the bar.
    /// Positions from the layout for the first milestones. The other milestones are placed by their number of days.
    std::vector<engine::Ref<engine::RectTransform>> milestoneTransforms;
    bool leavesMilestonesToLayout = false;
};
