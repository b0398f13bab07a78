#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

namespace TDCore {

/// Makes all combo towers of the side stronger with each merge of a combo tower.
class ComboEffect : public IMergeEffect {
public:
    ComboEffect() : IMergeEffect(TowerType::Combo) {}

    bool Trigger(Merge& merge) const override {
        TowerManager::IncrementComboTowerCount(merge.isPlayer);
        return true;
    }
};

static const ComboEffect registeredComboEffect;

} // namespace TDCore
