#pragma once

/// Analytics reports about the menu.
namespace Report {

void MenuWindowOpened(const char* window);
void SocialPageOpened(const char* network);

} // namespace Report
