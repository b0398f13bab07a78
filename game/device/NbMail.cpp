/*
 * Opens a mail draft through a mailto link, or hands it to the mail program together with a file.
 * The second way waits until that program is done, and falls back to the link if it failed.
 */
#include "game/device/NbMail.h"

#include "game/core/utilities/StringUtils.h"
#include "services/links/Links.h"
#include "services/mail/MailProgram.h"

void NbMail::ShowComposer(const std::string& recipient, const std::string& subject, const std::string& body) {
    services::Links::Open(fmt::format("mailto:{}?subject={}&body={}", recipient, StringUtils::EscapeUrl(subject),
                                      StringUtils::EscapeUrl(body)));
}

// The strings are taken by value because the routine outlives the call that starts it, and the
// fallback still needs them after the wait.
engine::Routine NbMail::ShowComposerWithAttachment(std::string recipient, std::string subject, std::string body,
                                                   std::string filePath) {
    const auto composing = services::MailProgram::Compose({recipient, subject, body, filePath});
    const auto isOver = [composing] { return composing->IsDone(); };
    co_await engine::Until(isOver);
    if (composing->Succeeded()) co_return;
    engine::Log::Warning("The mail opens without its attachment: {}", composing->Error());
    ShowComposer(recipient, subject, body);
    OnAttachmentLeftOut(filePath);
}
