#pragma once

#include "engine/tween/Tween.h"
#include "game/core/singletons/SceneSingleton.h"
#include <deque>

namespace TDCore {

/// The message strip: short texts that pop in, stay for a moment and fade. Several of them form a stack, in which no
/// text appears twice. To show a message, raise `onPopupMessageE`.
class UIMessage : public SceneSingleton<UIMessage> {
public:
    /// If `toast` is set, the ticker shows the message as well.
    static void DisplayMessageStack(const std::string& message, bool longDuration, bool toast);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Item {
        engine::Ref<engine::SceneObject> object; ///< Available for another message while inactive.
        engine::RoutineHandle showing;
        engine::Tween fading;
    };

    void DisplayMessage(const std::string& message, bool longDuration);
    Item& ItemFor(const std::string& message);
    engine::Routine ShowItem(Item* item, float holdSeconds);

    float scaleZoomed = 1.15f;
    engine::Ref<engine::SceneObject> messageObj;
    std::deque<Item> msgList; ///< Routines keep pointers to its items.
};

} // namespace TDCore
