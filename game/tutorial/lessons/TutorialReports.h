/*
 * Lets lessons report reached steps and skips to analytics.
 */
#pragma once

#include <string>

namespace Report {

void TutorialStepReached(const std::string& step);
void TutorialSkipped(const std::string& where);

} // namespace Report
