/*
 * Shows a dialog with the path of an export whenever `NbMail` signals that it left an attachment
 * out. The subscription below is the only link to it.
 */
#include "game/core/settings/Deployment.h"
#include "game/core/texts/StartText.h"
#include "game/device/NbMail.h"
#include "game/ui/popups/NativeDialog.h"

namespace {

void TellWhereTheExportLies(const std::string& path) {
    // The path fills {0} and the address {1}, so a translation may reorder them but must keep the
    // numbers.
    NativeDialog::OpenDialog(StartText("txtAttachSavesTitle", "One more step"),
                             StartText("txtAttachSaves", "Please attach this file to your e-mail to {1}:\n{0}",
                                       {path, Deployment::Text("support/email")}),
                             StartText("txtOK", "OK"));
}

const engine::PermanentSubscription tellsOfExports(NbMail::OnAttachmentLeftOut, &TellWhereTheExportLies);

} // namespace
