#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "engine/tween/Tween.h"
#include <deque>

namespace TDCore {

/// The message strip: short texts that pop in, stay for a second and fade, several at once in a stack. The same
/// text again only pops once more. Whoever has something to say raises `onPopupMessageE`.
class UIMessage : public SceneSingleton<UIMessage> {
public:
    /// With `toast` the ticker shows it as well.
    static void DisplayMessageStack(const std::string& message, bool longDuration, bool toast);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Item {
        engine::Ref<engine::SceneObject> object; ///< One that is switched off is free.
        engine::RoutineHandle showing;
        engine::Tween fading;
    };

    void DisplayMessage(const std::string& message, bool longDuration);
    Item& ItemFor(const std::string& message);
    engine::Routine ShowItem(Item* item, float holdSeconds);

    float scaleZoomed = 1.15f;
    engine::Ref<engine::SceneObject> messageObj;
    std::deque<Item> msgList; ///< Routines point into it.
};

} // namespace TDCore
