/*
 * Keeps one list of all badge sources, which add themselves when they are constructed, and
 * searches it for counts and names.
 */
#include "game/ui/badges/BadgeSource.h"

#include <algorithm>

// The list is created at the first call, so static sources in other files can register whatever
// order they are initialized in.
static std::vector<const BadgeSource*>& BadgeSources() {
    static std::vector<const BadgeSource*> sources;
    return sources;
}

void BadgeSource::Register() const { BadgeSources().push_back(this); }

int BadgeSource::Count(std::string_view name, BadgeKind kind) {
    int sum = 0;
    for (const BadgeSource* source : BadgeSources())
        if (source->name == name && source->kind == kind) sum += source->count();
    return sum;
}

// Tries the options from 0 to `Friends`, so `Friends` must stay the last one.
bool BadgeSource::IsKnown(std::string_view name) {
    for (int option = 0; option <= static_cast<int>(NotifyOption::Friends); ++option)
        if (engine::NameOf(static_cast<NotifyOption>(option)) == name) return true;
    return std::ranges::any_of(BadgeSources(), [name](const BadgeSource* source) { return source->name == name; });
}
