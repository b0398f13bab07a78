#pragma once

#include "engine/core/DateTime.h"
#include "game/shop/purchases/IAPItem.h"

#include <optional>

/// A pass that an older version sold for a limited time.
struct VipInfo {
    IAPItem item;
    int iapIndex = -1;
    bool purchased = false;
    engine::DateTime endTime;
};

/// Finds such a pass among the prefs. Nothing stores one any more.
namespace VipSectionHelper {

inline constexpr const char *productKey = "lastVipInfoID", *endTimeKey = "lastVipInfoEndTime";

/// None when there is none, it has ended, or its product is gone.
std::optional<VipInfo> LoadVipInfo();
void Reset();

} // namespace VipSectionHelper
