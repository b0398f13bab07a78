#pragma once

#include <string>

namespace SupportMail {

/// Opens a mail to support, with the facts that support needs and an export of the player's saves. `writeBody` gets the
/// facts about the session, and can return a different text for the mail.
void OpenContactEmail(const std::string& subject, std::string (*writeBody)(const std::string& sessionId) = nullptr);

} // namespace SupportMail
