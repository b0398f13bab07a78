#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

/// Overrides the size that an object requests from its layout group. Values below 0 override nothing.
class LayoutElement : public Component {
public:
    glm::vec2 Min() const { return min; }
    glm::vec2 Preferred() const { return preferred; }
    glm::vec2 Flexible() const { return flexible; }
    void SetMin(glm::vec2 value) { Set(min, value); }
    void SetPreferred(glm::vec2 value) { Set(preferred, value); }

    /// Returns whether the group leaves the object where it is.
    bool IsIgnored() const { return ignored; }

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnFieldsChanged() override { OnEnable(); }
    void OnDisable() override { OnEnable(); }

private:
    void Set(glm::vec2& field, glm::vec2 value);

    glm::vec2 min{-1}, preferred{-1}, flexible{-1};
    bool ignored = false;
};

} // namespace engine
