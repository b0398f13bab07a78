#include "engine/scene/Component.h"

/// Hides its object unless it is meant for the kind of device whose rules this game follows.
class ShowOnlyTargetPlatform : public engine::Component {
public:
    bool showAndroid = false;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("showAndroid", showAndroid);
    }

    void OnStart() override { object->SetActive(showAndroid); }
};

static const engine::Registered<ShowOnlyTargetPlatform> registeredShowOnlyTargetPlatform;
