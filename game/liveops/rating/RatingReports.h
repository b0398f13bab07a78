#pragma once

#include <string>

namespace Report {

void StarsGiven(int stars);
void RatingDeclined();
/// What he wrote goes nowhere else.
void RatingFeedback(bool wasSent, int stars, const std::string& text);

} // namespace Report
