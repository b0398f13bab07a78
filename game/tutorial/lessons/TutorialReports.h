#pragma once

#include <string>

namespace Report {

/// Reports that a script has reached a point that should be counted.
void TutorialStepReached(const std::string& step);
void TutorialSkipped(const std::string& where);

} // namespace Report
