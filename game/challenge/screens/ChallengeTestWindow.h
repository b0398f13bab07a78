#pragma once

#include "engine/scene/Component.h"

/// Stands in for a challenge, because the game has none: testers edit the day's progress text and complete the day by
/// hand. Also shows the panels that the calendar never opens.
class ChallengeTestWindow : public engine::Component {
public:
    /// Starts the daily challenge and opens the calendar. Its Play and Check buttons open this window.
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
