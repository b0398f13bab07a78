#include "game/core/texts/StartText.h"
#include "game/device/NbMail.h"
#include "game/ui/popups/NativeDialog.h"

namespace {

void TellWhereTheExportLies(const std::string& path) {
    NativeDialog::OpenDialog(StartText("txtAttachSavesTitle", "One more step"),
                             StartText("txtAttachSaves", "Please attach this file to your e-mail:\n{0}", {path}),
                             StartText("txtOK", "OK"));
}

const bool tellsOfExports = (NbMail::OnAttachmentLeftOut.Subscribe(&TellWhereTheExportLies), true);

} // namespace
