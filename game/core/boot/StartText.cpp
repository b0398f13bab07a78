#include "game/core/boot/StartText.h"

#include "game/core/bundles/AssetManager.h"

// The languages' databases are opened by the menu, after everything that can stop the start.
std::string StartText(const char* /*tag*/, const char* english) { return english; }
