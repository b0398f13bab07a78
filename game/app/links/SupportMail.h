#pragma once

#include <string>

namespace SupportMail {

/// Opens a mail to the support with the facts that it needs.
void OpenContactEmail(const std::string& subject);

} // namespace SupportMail
