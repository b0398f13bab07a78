/*
 * Puts a confirmation dialog in front of web pages: `NbWeb` is called only from the dialog's yes
 * callback. Requests pass up to two gates, first the consent service's own form where it is
 * required, then the dialog. The terms of use skip the first gate. Texts are captured by value,
 * because the callbacks can run after the caller has returned.
 */
#include "game/links/screens/WebPages.h"

#include "engine/core/Log.h"
#include "game/core/settings/Deployment.h"
#include "game/core/testers/Option.h"
#include "game/core/texts/StartText.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/web/NbWeb.h"
#include "services/consent/Consent.h"

using services::Consent;

namespace {

void AskThenOpen(const std::string& url, const std::string& title, const std::string& message, const std::string& yes,
                 const std::string& no) {
    NativeDialog::OpenDialog(
        title, message, yes, no, [url] { NbWeb::NavigateTo(url); }, {}, true);
}

/// Offers a page whose address is a setting.
void OfferPage(const char* setting, const std::string& name) {
    // An empty address ends here with a warning, so that no dialog offers a page that can't be
    // opened.
    const std::string url = Deployment::Text(setting);
    if (url.empty()) return engine::Log::Warning("The deployment has no address for the page {}.", setting);
    AskThenOpen(url, name, StartText("txtContinueToPage", "Continue to view {0}?", {name}),
                StartText("txtContinue", "Continue"), StartText("txtCancel", "Cancel"));
}

/// Shows the consent service's own form. If there is none, or it fails, calls `otherwise`.
void PrivacyOptionsOr(std::function<void()> otherwise) {
    // `otherwise` runs at once here, but from the form's callback below, so it must not refer to
    // the caller's locals.
    if (!Consent::Instance().privacyOptionsRequired) return otherwise();
    Consent::Instance().ShowPrivacyOptions([otherwise](const services::Answer<services::Nothing>& answer) {
        // The player has seen the form, so the page isn't offered as well.
        if (answer) return;
        engine::Log::Warning("Error showing privacy options form with error: {}", answer.error);
        otherwise();
    });
}

} // namespace

void WebPages::OpenInWebView(const std::string& url, const std::string& title, const std::string& message,
                             const std::string& yes, const std::string& no) {
    // One empty text is enough to refuse the call, before the consent form can appear.
    if (url.empty() || title.empty() || message.empty() || yes.empty() || no.empty())
        return engine::Log::Error("Any value cannot be null");
    PrivacyOptionsOr([=] { AskThenOpen(url, title, message, yes, no); });
}
void WebPages::OpenPrivacy() {
    PrivacyOptionsOr([] { OfferPage("pages/privacyPolicy", StartText("txtPrivacyPolicy", "Privacy Policy")); });
}
void WebPages::ShowTermsOfUse() { OfferPage("pages/termsOfUse", StartText("txtTermsOfUse", "Terms of Use")); }

static const testers::Action openPageAction{
    "Links",
    "OpenPageInGame",
    [] { WebPages::OpenInWebView(Deployment::Text("pages/termsOfUse"), "Terms of Use", "Open it?", "Yes", "No"); },
    {.closes = true}};
