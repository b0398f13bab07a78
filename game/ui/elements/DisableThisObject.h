#pragma once

#include "engine/scene/Component.h"

/// Lets a button or an animation deactivate this object: `on.click="DisableThisObject.Disable"`.
class DisableThisObject : public engine::Component {
public:
    void Disable() { object->SetActive(false); }
    void Describe(engine::Fields& f) override;
};
