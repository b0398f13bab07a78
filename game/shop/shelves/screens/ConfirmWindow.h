#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

struct Price;

/// Shows an offer again before the player pays. Its layout is based on "shop/ConfirmWindow".
class ConfirmWindow : public engine::Component {
public:
    /// Returns nullptr if another one is already open, for example after a double tap.
    template <class Window> static Window* Open(const std::string& layout) {
        engine::SceneObject* window = OpenAlone(layout);
        return window != nullptr ? window->GetComponent<Window>() : nullptr;
    }

    void OnCreate() override;

protected:
    void Show(const LocText& title, const LocText& text, const Price& price) const;
    /// The player's tap closes the window and calls one of these, once: `OnShort` if they can't pay.
    virtual void Purchase() = 0;
    virtual void OnShort() {}

private:
    static engine::SceneObject* OpenAlone(const std::string& layout);
    void Answer(void (ConfirmWindow::*answer)());

    inline static engine::Ref<engine::SceneObject> open;
    bool hasAnswered = false;
};
