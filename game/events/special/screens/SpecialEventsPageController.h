#pragma once

#include "engine/scene/Component.h"

namespace engine {
class ScrollView;
}

/// The events page: the point event and the running events, the permanent events, and the upcoming ones.
class SpecialEventsPageController : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void ScrollTo(engine::SceneObject& entry);

private:
    void FollowClock();
    void PopulateSpecialEvents();
    void PopulatePointEvents();
    /// Adds a new entry to the list, directly below its heading.
    engine::SceneObject& AddUnder(engine::SceneObject& banner, const std::string& layout);
    void DisplayTicketCount();
    void ScrollToLastEvent();

    engine::Ref<engine::ScrollView> list;
    engine::Ref<engine::SceneObject> tickets, empty, persistentBanner, limitedTimeBanner, upcomingBanner;
    std::vector<engine::Ref<engine::SceneObject>> entries;
    std::optional<std::string> shownSchedule;
};
