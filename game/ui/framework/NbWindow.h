#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/framework/NbModal.h"

namespace engine {
class CanvasGroup;
class Image;
} // namespace engine
class PopupControl;

/// The base of every window and popup: its panel grows into view over a veil that darkens what lies behind, and shrinks
/// away again. The back key closes it once it is open. A new window derives from this, or just carries it:
///
///     <object name="News" layout="ui/Window"> ... </object>
class NbWindow : public NbModal {
public:
    /// Closed, it is gone. Off, it only hides and can be opened again by activating its object.
    bool destroyOnClose = true;
    bool animateOnEnable = true, animateOnClose = true;
    bool allowOnlyOneInstance = false; ///< A second one of the same class and name closes itself at once.
    bool allowedToClose = true;

    engine::Ref<engine::SceneObject> windowRect; ///< The panel that grows and shrinks.
    engine::Ref<engine::Image> backgroundImage;  ///< The veil. Always covers the whole screen.
    engine::Ref<PopupControl> popupControl;      ///< Closes the window when the veil is tapped. On while it is open.

    float startScale = 0.8f, endScale = 1;
    float endBGTransparency = 0.3f; ///< Opacity of the veil.
    float winSeqDelay = 0, winSeqOpenLength = 0.2f, winSeqCloseLength = 0.1f;
    engine::Easing windowEaseOpen = engine::Ease::OutBack, windowEaseClose = engine::Ease::InBack;
    std::string openSound = "UI_PopupOpen", closeSound = "UI_PopupClose";

    engine::Event<> OnFinishOpen;
    bool FinishedOpen() const { return finishedOpen; }
    /// Whether the back key may close it now. Switched off while an operation must not be left.
    bool CanNativeClose() const { return canNativeClose; }
    void OverrideCanNativeClose(bool can) { canNativeClose = can; }

    void OpenAnimation();
    void CloseWindow();
    /// The window has shrunk away. An override does its part first.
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
    bool finishedOpen = false, canNativeClose = false;
};
