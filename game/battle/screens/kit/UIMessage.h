#pragma once

#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

/// The message strip: short texts that pop in, stay for a second and fade, several at once in a stack. Whoever has
/// something to say raises `onPopupMessageE`.
class UIMessage : public SceneSingleton<UIMessage> {
public:
    /// With `toast` the ticker shows it as well.
    static void DisplayMessageStack(const std::string& message, bool longDuration, bool toast);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void DisplayMessage(const std::string& message, bool longDuration);
    engine::SceneObject& FreeItem();
    engine::Routine ShowItem(engine::Ref<engine::SceneObject> item, float holdSeconds);

    float scaleZoomed = 1.15f;
    engine::Ref<engine::SceneObject> messageObj;
    std::vector<engine::Ref<engine::SceneObject>> msgList; ///< One that is switched off is free.
};

} // namespace TDCore
