#pragma once

#include "engine/core/Fields.h"

/// The pages of the menu. Content and analytics hold the numbers; the order of the tabs is another one.
enum class StandardMenuPage { MainMenu, Shop, Inventory, Events, Social };
