#include "game/ui/framework/NbWindow.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "game/device/AudioManager.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/layout/CoversScreen.h"
#include "game/ui/popups/PopupControl.h"
#include "game/ui/popups/PopupManager.h"

using engine::Tween;

static const engine::Registered<NbWindow> registeredNbWindow;

void NbWindow::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("destroyOnClose", destroyOnClose)("animateOnEnable", animateOnEnable)("animateOnClose", animateOnClose);
    f("allowOnlyOneInstance", allowOnlyOneInstance)("allowedToClose", allowedToClose);
    f("windowRect", windowRect)("backgroundImage", backgroundImage)("popupControl", popupControl);
    f("startScale", startScale)("endScale", endScale)("endBGTransparency", endBGTransparency);
    f("winSeqDelay", winSeqDelay)("winSeqOpenLength", winSeqOpenLength)("winSeqCloseLength", winSeqCloseLength);
    f("windowEaseOpen", windowEaseOpen)("windowEaseClose", windowEaseClose);
    f("openSound", openSound)("closeSound", closeSound);
    f.Method("CloseWindow", this, &NbWindow::CloseWindow);
}

void NbWindow::OnCreate() {
    SetVeil(0);
    if (windowRect) {
        windowRect->transform.SetLocalScale(startScale);
        windowGroup = windowRect->GetComponent<engine::CanvasGroup>();
        if (!windowGroup) windowGroup = windowRect->AddComponent<engine::CanvasGroup>();
        windowGroup->alpha = 0;
    }
    if (popupControl) popupControl->SetEnabled(false);
}

void NbWindow::OnEnable() {
    AddToOpenModals();
    if (allowOnlyOneInstance && IsSecondOfItsKind()) {
        engine::Log::Info("Closed {} due to another Modal Instance being open", object->name);
        RemoveFromOpenModals();
        FinishClose();
        return;
    }
    CoverScreen();
    if (animateOnEnable) opening = StartRoutine(OpenOnceFilled());
    else OpenAnimation();
}

/// Shows the window one frame later, because some windows are filled by `OnStart`, which runs in that frame.
engine::Routine NbWindow::OpenOnceFilled() {
    co_await engine::NextFrame();
    OpenAnimation();
}

bool NbWindow::IsSecondOfItsKind() const {
    return std::any_of(OpenModals().begin(), OpenModals().end(), [this](const NbModal* other) {
        return other->object != object && &other->Type() == &Type() && other->object->name == object->name;
    });
}

void NbWindow::OpenAnimation() {
    opening.Stop();
    winSeq.Kill();
    isClosing = false;
    if (!animateOnEnable) {
        if (windowRect) windowRect->transform.SetLocalScale(endScale);
        if (windowGroup) windowGroup->alpha = 1;
        SetVeil(endBGTransparency);
        FinishOpen();
        return;
    }
    canNativeClose = false;
    AudioManager::PlaySFX(openSound);
    winSeq = Tween::Start(this).AppendInterval(winSeqDelay);
    if (windowRect) {
        winSeq.Append(engine::ScaleTo(*windowRect, endScale, winSeqOpenLength).With(windowEaseOpen));
        winSeq.Join(engine::AlphaTo(*windowGroup, 1, winSeqOpenLength / 2));
    }
    if (backgroundImage) winSeq.Join(engine::AlphaTo(*backgroundImage, endBGTransparency, winSeqOpenLength));
    winSeq.OnComplete([this] { FinishOpen(); });
}

void NbWindow::FinishOpen() {
    if (popupControl) popupControl->SetEnabled(true);
    finishedOpen = canNativeClose = true;
    OnFinishOpen();
}

void NbWindow::CloseWindow() {
    if (!allowedToClose || !IsActive() || isClosing) return; // another click must not begin the animation again
    opening.Stop();
    winSeq.Kill();
    if (!animateOnClose) {
        FinishClose();
        return;
    }
    canNativeClose = false;
    isClosing = true;
    if (popupControl) popupControl->SetEnabled(false);
    AudioManager::PlaySFX(closeSound);
    winSeq = Tween::Start(this);
    if (windowRect) {
        winSeq.Append(engine::ScaleTo(*windowRect, startScale, winSeqCloseLength).With(windowEaseClose));
        winSeq.Join(engine::AlphaTo(*windowGroup, 0, winSeqCloseLength));
    }
    if (backgroundImage) winSeq.Join(engine::AlphaTo(*backgroundImage, 0, winSeqCloseLength));
    winSeq.OnComplete([this] { FinishClose(); });
}

void NbWindow::FinishClose() {
    canNativeClose = false;
    if (destroyOnClose) engine::Destroy(object);
    else object->SetActive(false);
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::PopupClosed);
    PopupManager::PopupClosed(); // last, because this may show the same window again
}

void NbWindow::OnUpdate() {
    CoverScreen();
    if (canNativeClose && ClosePress()) CloseWindow();
}

void NbWindow::OnDisable() {
    RemoveFromOpenModals();
    winSeq.Kill();
    isClosing = false;
    if (!windowRect || !animateOnClose || !animateOnEnable) return;
    windowRect->transform.SetLocalScale(startScale);
    windowGroup->alpha = 0;
}

/// The window may lie inside the safe area or a page, but its veil covers the whole screen.
void NbWindow::CoverScreen() {
    if (backgroundImage) CoversScreen::Apply(*backgroundImage->object);
}

void NbWindow::SetVeil(float opacity) {
    if (backgroundImage) backgroundImage->color.a = opacity;
}
