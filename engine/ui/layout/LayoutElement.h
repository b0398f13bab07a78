#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

/// Overrules what an object asks of the group that it is in. What is below 0 isn't overruled.
class LayoutElement : public Component {
public:
    glm::vec2 Min() const { return min; }
    glm::vec2 Preferred() const { return preferred; }
    glm::vec2 Flexible() const { return flexible; }
    void SetMin(glm::vec2 value) { Set(min, value); }
    void SetPreferred(glm::vec2 value) { Set(preferred, value); }

    /// The group leaves the object where it is.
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
