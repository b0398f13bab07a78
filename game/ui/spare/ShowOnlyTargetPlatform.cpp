#include "engine/scene/Component.h"

/// Shows its object only if `showAndroid` is on. Desktops count as Android devices here.
class ShowOnlyTargetPlatform : public engine::Component {
public:
    bool showAndroid = true;
    /// Unused here. For layouts that other platforms read too.
    bool showIOS = true, showStandalone = true, showWebGL = true;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("showAndroid", showAndroid)("showIOS", showIOS)("showStandalone", showStandalone)("showWebGL", showWebGL);
    }

    void OnStart() override { object->SetActive(showAndroid); }
};

static const engine::Registered<ShowOnlyTargetPlatform> registeredShowOnlyTargetPlatform;
