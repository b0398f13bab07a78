#include "game/ui/framework/WindowSwitch.h"

#include "engine/scene/Layout.h"

#include <algorithm>
#include <map>

static std::multimap<std::string, std::function<bool()>>& WindowSwitches() {
    static std::multimap<std::string, std::function<bool()>> switches;
    return switches;
}

WindowSwitch::WindowSwitch(std::string layout, std::function<bool()> isOn) {
    WindowSwitches().emplace(std::move(layout), std::move(isOn));
}

bool WindowSwitch::IsOffered(const std::string& layout) {
    const auto [first, last] = WindowSwitches().equal_range(layout);
    return engine::Layout::Exists(layout) && std::all_of(first, last, [](const auto& each) { return each.second(); });
}
