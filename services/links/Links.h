#pragma once

#include <string>

namespace services {

/// Opens addresses outside the game: web pages, the store, the mail program. Addresses may come with downloaded
/// content, so anything else is refused. Without a window nothing opens, so tests look into the event log instead.
class Links {
public:
    static void Open(const std::string& address);
    /// For an address that came with a text from outside: only web pages over https and mails open.
    static void OpenFromText(const std::string& address);
};

} // namespace services
