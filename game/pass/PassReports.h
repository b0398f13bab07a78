#pragma once

namespace Report {
void PassOpened();
void PassTierPurchase(int gems, bool isPaid);
} // namespace Report
