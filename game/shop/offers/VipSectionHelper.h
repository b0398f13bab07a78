#pragma once

#include "engine/core/DateTime.h"
#include "game/shop/purchases/IAPItem.h"

#include <optional>

/// A time-limited pass that was bought in an older version.
struct VipInfo {
    IAPItem item;
    int iapIndex = -1;
    bool purchased = false;
    engine::DateTime endTime;
};

/// Looks for a time-limited pass that an older version has stored in the prefs.
namespace VipSectionHelper {

inline constexpr const char *productKey = "lastVipInfoID", *endTimeKey = "lastVipInfoEndTime";

/// Returns nothing if there is no such pass, it has expired, or its product no longer exists.
std::optional<VipInfo> LoadVipInfo();
void Reset();

} // namespace VipSectionHelper
