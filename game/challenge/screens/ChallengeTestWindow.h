#pragma once

#include "engine/scene/Component.h"

/// What stands for a challenge in this game, which has none: a tester edits the day's progress text and completes it
/// by hand. It also shows the panels that the calendar never opens.
class ChallengeTestWindow : public engine::Component {
public:
    /// Starts the daily challenge with this window behind Play and Check.
    static void OpenCalendar();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void SaveProgress();
    void ClearProgress();
    void Complete();
    void CheckForToday();
    void SaveName();
    void BackToCalendar();

    void Refresh();
    void ShowTournament();

    engine::Ref<engine::SceneObject> pages;
};
