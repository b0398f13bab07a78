#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

struct Price;

/// Shows an offer again before the player pays. Its layout is based on "shop/ConfirmWindow".
class ConfirmWindow : public engine::Component {
public:
    /// Opens a window of this class. Returns nullptr if a `ConfirmWindow` is already open, such as after a double tap.
    template <class Window> static Window* Open(const std::string& layout) {
        engine::SceneObject* window = OpenAlone(layout);
        return window != nullptr ? window->GetComponent<Window>() : nullptr;
    }

    void OnCreate() override;

protected:
    void Show(const LocText& title, const LocText& text, const Price& price) const;
    /// When the player taps the price, the window closes and calls `Purchase` or, if they can't pay, `OnShort`. Further
    /// taps have no effect.
    virtual void Purchase() = 0;
    virtual void OnShort() {}

private:
    static engine::SceneObject* OpenAlone(const std::string& layout);
    void Answer(void (ConfirmWindow::*answer)());

    inline static engine::Ref<engine::SceneObject> open;
    bool hasAnswered = false;
};
