#include "engine/scene/Component.h"

/// Hides its object unless it is meant for the kind of device whose rules this game follows.
class ShowOnlyTargetPlatform : public engine::Component {
public:
    bool showAndroid = true;
    bool showIOS = true, showStandalone = true, showWebGL = true; ///< For layouts that other devices read too.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("showAndroid", showAndroid)("showIOS", showIOS)("showStandalone", showStandalone)("showWebGL", showWebGL);
    }

    void OnStart() override { object->SetActive(showAndroid); }
};

static const engine::Registered<ShowOnlyTargetPlatform> registeredShowOnlyTargetPlatform;
