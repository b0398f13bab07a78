/*
 * Looks for a press of the back key in every update, after ruling out that another button or
 * window should get it.
 */
#include "game/ui/widgets/BackKey.h"

#include "engine/ui/widgets/Button.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/ui/framework/MenuInputManager.h"
#include "game/ui/framework/NbModal.h"

static const engine::Registered<BackKey> registeredBackKey;

void BackKey::OnUpdate() {
    // `OnEnable` has added this object, so the list isn't empty here.
    if (shown.back() != this || NbModal::ModalOpen() || OverrideFader::IsRunning()) return;
    if (MenuInputManager::BackPress()) object->GetComponent<engine::Button>()->OnSubmit();
}
