/*
 * Declares the analytics reports for the start and end of treatments.
 */
#pragma once

#include <string_view>

struct ChurnData;

namespace Report {

void ChurnStarted(const ChurnData& churn);
void ChurnEnded(const ChurnData& churn, std::string_view endCase);

} // namespace Report
