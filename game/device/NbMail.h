#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

#include <string>

/// Opens mails in the player's mail program.
namespace NbMail {

void ShowComposer(const std::string& recipient, const std::string& subject, const std::string& body);
/// If the desktop can't attach the file, the mail opens without it, and `OnAttachmentLeftOut` is raised.
engine::Routine ShowComposerWithAttachment(std::string recipient, std::string subject, std::string body,
                                           std::string filePath);
inline engine::Event<const std::string& /*filePath*/> OnAttachmentLeftOut;

} // namespace NbMail
