#pragma once

#include <string>

namespace Report {

/// A script has come to a place that it wants counted.
void TutorialStepReached(const std::string& step);
void TutorialSkipped(const std::string& where);

} // namespace Report
