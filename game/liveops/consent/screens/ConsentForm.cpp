// Shows the form of the consent service. It may be needed before the bundles are loaded.

#include "game/core/texts/StartText.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/consent/Consent.h"

namespace {

void AskForConsent(std::function<void(bool)> answer) {
    NativeDialog::OpenDialog(
        StartText("txtConsentTitle", "Your data"),
        StartText("txtConsentMessage", "May Korvane store data about how you play, for statistics and ads?"),
        StartText("txtConsentYes", "Allow"), StartText("txtConsentNo", "Don't allow"), [answer] { answer(true); },
        [answer] { answer(false); });
}

const bool lendsConsentForm = (services::Consent::Instance().askPlayer = &AskForConsent, true);

} // namespace
