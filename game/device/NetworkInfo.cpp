/*
 * Answers questions about the time from one clock that callers share.
 */
#include "game/device/NetworkInfo.h"

#include "game/device/NetworkClock.h"

static const engine::Registered<NetworkInfo> registered;

namespace {
NetworkClock networkClock;
}

engine::DateTime NetworkInfo::GetUtcTime() { return networkClock.Now(); }
