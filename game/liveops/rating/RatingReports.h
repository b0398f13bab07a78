#pragma once

#include <string>

namespace Report {

void StarsGiven(int stars);
void RatingDeclined();
/// What he sends is also an alert, for whoever runs the server.
void RatingFeedback(bool wasSent, int stars, const std::string& text);

} // namespace Report
