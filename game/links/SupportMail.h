#pragma once

#include <string>

namespace SupportMail {

/// Opens a mail to the support with the facts that it needs, and with the export of the player's saves.
/// Whoever writes the body himself gets the facts of the session for it.
void OpenContactEmail(const std::string& subject, std::string (*writeBody)(const std::string& sessionId) = nullptr);

} // namespace SupportMail
