#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Changes everything below an object together. Groups inside each other multiply and forbid.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool interactable = true;   ///< Off, controls show themselves disabled and don't react.
    bool blocksPointer = true;  ///< Off, touches go through to what lies behind.
    bool ignoreParents = false; ///< Starts anew, whatever the groups above say.

    /// Whether all groups above an object let it react.
    static bool AllowsInteraction(const SceneObject& object);

    void Describe(Fields& f) override;

private:
    friend class CanvasContent;
    bool toldInteractable = true; // what the controls below were last told
};

} // namespace engine
