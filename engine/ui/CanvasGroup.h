#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Sets the opacity of the graphics on its object and below it, and whether they react to input. Nested groups multiply
/// their alpha, and each can switch off input.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool interactable = true;   ///< If false, controls look disabled and don't react.
    bool blocksPointer = true;  ///< If false, touches pass through to what is behind.
    bool ignoreParents = false; ///< If true, the groups above this one have no effect.

    /// Returns whether the groups at and above an object allow it to react.
    static bool AllowsInteraction(const SceneObject& object);

    void Describe(Fields& f) override;

private:
    friend class CanvasContent;
    bool toldInteractable = true; // the value that the controls below were last updated with
};

} // namespace engine
