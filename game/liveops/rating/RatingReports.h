#pragma once

#include <string>

namespace Report {

void StarsGiven(int stars);
void RatingDeclined();
/// If `wasSent` is true, the text is also sent as an alert to the server's operator.
void RatingFeedback(bool wasSent, int stars, const std::string& text);

} // namespace Report
