/*
 * Keeps one table of the testers' lines, finds a line in it by name and kind, and reports changed
 * values. Lookups by name run through `Lines`, which copies and sorts the table on each call, so
 * the table itself is never reordered.
 */
#include "game/core/testers/SROptions.h"

#include "engine/core/Log.h"

#include <stdexcept>
#include <tuple>

namespace {

template <class Kind> const Kind& LineNamed(std::string_view name) {
    // The cast checks the kind, so an option and an action may share a name. If two lines of one
    // kind do, the first in sorted order wins.
    for (const testers::Line* line : SROptions::Lines())
        if (const auto* found = dynamic_cast<const Kind*>(line); found != nullptr && found->name == name) return *found;
    throw std::invalid_argument(fmt::format("The testers' panel has no line with this name and kind: {}", name));
}

} // namespace

SROptions& SROptions::Current() {
    static SROptions options; // lines register before main, in any order
    return options;
}

std::vector<const testers::Line*> SROptions::Lines() {
    std::vector<const testers::Line*> sorted = Current().lines;
    std::ranges::sort(sorted, {}, [](const testers::Line* line) {
        return std::tuple(std::string_view(line->category), line->details.sort, std::string_view(line->name));
    });
    return sorted;
}

const testers::Option& SROptions::FindOption(std::string_view name) { return LineNamed<testers::Option>(name); }

void SROptions::Press(std::string_view name) { LineNamed<testers::Action>(name).Press(); }

void SROptions::OnValueChanged(const std::string& name, const testers::Value& value) {
    engine::Log::Info("[SRDebug] {} value changed to {}", name, testers::ToText(value));
    OnPropertyChanged(name);
}
