// If the collection can't be saved, lets the player write to the support team or quit.

#include "engine/scene/Loop.h"
#include "game/cards/inventory/Inventory.h"
#include "game/links/SupportMail.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

// Puts up a generic popup whenever Inventory::OnSaveRefused fires; Show is called through that
// event and has no direct caller here. The title, message and captions are text tags, and the two
// buttons get their actions as callbacks.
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

// Being at namespace scope, this subscribes while the program initialises its statics.
const engine::PermanentSubscription listening(Inventory::OnSaveRefused, &Show);

} // namespace
