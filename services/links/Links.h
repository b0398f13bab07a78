#pragma once

#include <string>

namespace services {

/// Opens addresses outside the game: web pages, the stores and the mail program. Anything else is refused, because
/// addresses may come with downloaded content. Without a window nothing opens, so tests check the event log instead.
class Links {
public:
    static void Open(const std::string& address);
    /// Like `Open`, but only allows https pages and mails.
    static void OpenFromText(const std::string& address);
};

} // namespace services
