/*
 * Looks up a record's chance in two nested lists, first by arena or wins and then by round, and
 * builds the title that identifies a rolled record in a recording.
 */
#include "game/battle/waves/bosses/Boss.h"

#include "engine/core/Fields.h"

namespace TDCore {

// With three entries, index 5 becomes 2 if `useLast` is set and gives nullptr if not. An empty
// list gives nullptr either way.
template <class T> static const T* Entry(const std::vector<T>& list, int index, bool useLast) {
    if (useLast) index = std::min(index, static_cast<int>(list.size()) - 1);
    return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}

int Boss::ChanceAt(BossMode mode, int arena, int round, bool useLast) const {
    const Chances* rounds = Entry(GetCurrentInfo(mode), arena, useLast);
    const int* chance = rounds != nullptr ? Entry(*rounds, round, useLast) : nullptr;
    return chance != nullptr ? *chance : 0;
}

std::string Boss::GetRecordingTitle() const {
    std::string text = title;
    for (std::size_t slot = 0; slot < random.size(); ++slot)
        if (random[slot]) text += "~" + bossNames.at(slot);
    return text;
}

void Boss::Describe(engine::Fields& f) {
    f("title", title)("kinds", kinds)("allowDuplicates", allowDuplicates)("spacing", spacing)("hpModifier", hpModifier);
    f("arenaInfo", arenaInfo)("winsInfo", winsInfo);
}

} // namespace TDCore
