#pragma once

#include <string>

/// Web pages that the game offers to open.
namespace WebPages {

/// These ask before they open a page. Where the law gives players privacy options, the first two show those instead.
void OpenInWebView(const std::string& url, const std::string& title, const std::string& message, const std::string& yes,
                   const std::string& no);
void OpenPrivacy();
void ShowTermsOfUse();

} // namespace WebPages
