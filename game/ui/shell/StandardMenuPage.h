#pragma once

#include "engine/core/Fields.h"

/// The pages of the menu. Some content files refer to them by these numbers. The tabs are in a different order.
enum class StandardMenuPage { MainMenu, Shop, Inventory, Events, Social };
