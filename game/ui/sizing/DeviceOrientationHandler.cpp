#include "engine/scene/BoundEvent.h"
#include "engine/ui/RectTransform.h"
#include "game/device/DeviceInfo.h"

#include <optional>

/// Tells a layout whether its rectangle stands or lies, at first and after each change:
/// `on.vertical="..." on.horizontal="..."`. A phone stays upright unless it is allowed to lie.
class DeviceOrientationHandler : public engine::Component {
public:
    using Needs = engine::RectTransform;

    bool allowPhoneLandscape = false;
    engine::BoundEvent onVertical, onHorizontal;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("allowPhoneLandscape", allowPhoneLandscape)("vertical", onVertical)("horizontal", onHorizontal);
    }

    void OnStart() override { Apply(); }
    void OnRectChanged() override {
        if (isVertical) Apply();
    }

private:
    void Apply() {
        const glm::vec2 size = engine::RectTransform::Of(*object).Size();
        const bool stands = size.y >= size.x || (DeviceInfo::IsDevicePhone() && !allowPhoneLandscape);
        if (std::exchange(isVertical, stands) != stands) (stands ? onVertical : onHorizontal)();
    }

    std::optional<bool> isVertical; // none before the start
};

static const engine::Registered<DeviceOrientationHandler> registeredDeviceOrientationHandler;
