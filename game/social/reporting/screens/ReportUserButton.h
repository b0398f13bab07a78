#pragma once

#include "engine/scene/Component.h"

/// On the results of a match: opens the report window. It goes once a report is sent, and a lesson has none.
class ReportUserButton : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void ShowReportWindow();

    engine::Ref<engine::SceneObject> windowParent, window;
};
