#pragma once

#include "engine/scene/Component.h"

/// Opens the report window from a match's results. Hidden after a report was sent, in tutorial matches, and after
/// matches that don't count for the player.
class ReportUserButton : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void ShowReportWindow();

    engine::Ref<engine::SceneObject> windowParent, window;
};
