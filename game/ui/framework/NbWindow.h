#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/framework/NbModal.h"

namespace engine {
class CanvasGroup;
class Image;
} // namespace engine
class PopupControl;

/// The base of most windows and popups. Its panel grows into view over a veil that darkens the screen behind it, and
/// shrinks when the window closes. Once the window is open, the back key closes it. Derive new windows from this class,
/// or use it as their component:
///
///     <object name="News" layout="ui/Window"> ... </object>
class NbWindow : public NbModal {
public:
    /// If on, closing destroys the window. If off, closing only hides it, and activating its object opens it again.
    bool destroyOnClose = true;
    bool animateOnEnable = true, animateOnClose = true;
    /// If on, this window closes itself when another window of the same class and name is already open.
    bool allowOnlyOneInstance = false;
    bool allowedToClose = true;

    engine::Ref<engine::SceneObject> windowRect; ///< The panel that grows and shrinks.
    engine::Ref<engine::Image> backgroundImage;  ///< The veil. Always covers the whole screen.
    /// Closes the window when the veil is tapped. Enabled while the window is open.
    engine::Ref<PopupControl> popupControl;

    float startScale = 0.8f, endScale = 1;
    float endBGTransparency = 0.3f; ///< Opacity of the veil.
    float winSeqDelay = 0, winSeqOpenLength = 0.2f, winSeqCloseLength = 0.1f;
    engine::Easing windowEaseOpen = engine::Ease::OutBack, windowEaseClose = engine::Ease::InBack;
    std::string openSound = "UI_PopupOpen", closeSound = "UI_PopupClose";

    engine::Event<> OnFinishOpen;
    bool FinishedOpen() const { return finishedOpen; }
    /// Returns whether the back key may close the window now. To prevent this while the player must not leave the
    /// window, call `OverrideCanNativeClose`.
    bool CanNativeClose() const { return canNativeClose; }
    void OverrideCanNativeClose(bool can) { canNativeClose = can; }

    void OpenAnimation();
    void CloseWindow();
    /// Returns whether the window is shrinking. Its buttons ignore clicks in the meantime.
    bool IsClosing() const { return isClosing; }
    bool TakesQuickTaps() const override { return true; }
    /// Called at the end of closing, to destroy or hide the window. Overrides must call this too.
    virtual void FinishClose();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    engine::Routine OpenOnceFilled();
    void FinishOpen();
    bool IsSecondOfItsKind() const;
    void CoverScreen();
    void SetVeil(float opacity);

    engine::Ref<engine::CanvasGroup> windowGroup;
    engine::RoutineHandle opening;
    engine::Tween winSeq;
    bool finishedOpen = false, canNativeClose = false, isClosing = false;
};
