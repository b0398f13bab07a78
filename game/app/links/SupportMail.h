#pragma once

#include <functional>
#include <string>

namespace SupportMail {

/// Opens a mail to the support with the facts that it needs, and with the export of the player's saves.
/// Whoever writes the body himself gets the facts of the session for it.
void OpenContactEmail(const std::string& subject, std::string (*writeBody)(const std::string& sessionId) = nullptr);

struct Export {
    std::string status; ///< "SUCCESS", "ERR_NO_SPACE" or "ERR_OTHER".
    std::string pathOrError;
};
/// Writes the file that is attached.
inline std::function<Export()> generateExport;

} // namespace SupportMail
