/*
 * Keeps the registered functions in a function-local list, which exists even while other files'
 * statics are being constructed.
 */
#include "game/battle/fight/MatchReset.h"

#include <vector>

namespace TDCore {

static std::vector<void (*)()>& All() {
    static std::vector<void (*)()> all;
    return all;
}

MatchReset::MatchReset(void (*forget)()) { All().push_back(forget); }

void MatchReset::Run() {
    for (const auto forget : All()) forget();
}

} // namespace TDCore
