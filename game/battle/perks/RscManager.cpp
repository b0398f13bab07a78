#include "game/battle/perks/RscManager.h"

#include "game/battle/units/databases/Rsc_DB.h"

namespace TDCore {

void RscManager::MatchRscList(std::vector<float>& list, float fillValue) { list.resize(Rsc_DB::GetCount(), fillValue); }

} // namespace TDCore
