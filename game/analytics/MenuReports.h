#pragma once

/// What analytics hear of the menu.
namespace Report {

void MenuWindowOpened(const char* window);
void SocialPageOpened(const char* network);

} // namespace Report
