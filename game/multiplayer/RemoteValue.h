#pragma once

#include "services/realtime/protocol/Value.h"

/// One value of a remote call, as it travels.
using RemoteValue = services::realtime::Value;
using RemoteValueList = std::vector<RemoteValue>;
