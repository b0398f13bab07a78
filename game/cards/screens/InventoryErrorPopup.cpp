// Directs players whose collection can't be saved to the support team.

#include "engine/scene/Loop.h"
#include "game/cards/inventory/Inventory.h"
#include "game/links/SupportMail.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void Show() {
    StandardUIController::ShowGenericPopup({.title = "txtUnknownError",
                                            .messages = {{"txtInvErrMsg"}},
                                            .okText = "txtContact",
                                            .cancelText = "txtExitApp",
                                            .onOk = [] { SupportMail::OpenContactEmail("Cards"); },
                                            .onCancel = &engine::Loop::Quit,
                                            .titleColour = TitleColours::Red,
                                            .manualCloseOnly = true});
}

const engine::PermanentSubscription listening(Inventory::OnSaveRefused, &Show);

} // namespace
