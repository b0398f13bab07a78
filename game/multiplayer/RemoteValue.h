#pragma once

#include "services/realtime/protocol/Value.h"

/// A value of a remote call, in the form in which it is sent.
using RemoteValue = services::realtime::Value;
using RemoteValueList = std::vector<RemoteValue>;
