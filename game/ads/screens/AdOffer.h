#pragma once

#include "game/ads/RewardedAds.h"

namespace AdOffer {

/// The player has asked for an ad in the menu: plays it, or tells him that there is none. `done` is always called.
void Play(const char* placement, RewardedAds::Done done);

} // namespace AdOffer
