#pragma once

#include <string>

/// Pages on the web that the game offers behind a question.
namespace WebPages {

/// Asks before it opens the page. Where the law gives players privacy options, those are shown instead.
void OpenInWebView(const std::string& url, const std::string& title, const std::string& message, const std::string& yes,
                   const std::string& no);
void OpenPrivacy();
void ShowTermsOfUse();

} // namespace WebPages
