#pragma once

#include "engine/core/Event.h"
#include "game/battle/perks/LevelPerk.h"

#include <vector>

namespace TDCore {

/// The skills of cards, and which of them each side has chosen: at most one per card.
class LevelPerk_DB {
public:
    /// Returns all skills, or with `activeOnly` those that players can get.
    static const std::vector<const LevelPerk*>& GetList(bool activeOnly);
    /// Returns the skills that players can get for a card, or all of its skills with `ignoreObtainable`. Leaves out
    /// those of later seasons.
    static std::vector<const LevelPerk*> GetListForTower(int infoStaticId, bool ignoreObtainable = false);

    static const LevelPerk* GetPrefab(int prefabID);
    /// Searches the skills that players can get. If several have this id, returns the last one.
    static const LevelPerk* GetByStaticPerkId(int id);

    /// Returns nullptr if the side has chosen no skill for the card. During a match, its description has the choices.
    /// In the menu, the player's choices come from their record, and those of unknown skills are removed from it.
    static const LevelPerk* GetSelectedPerk(int infoStaticId, bool isPlayer);
    /// Returns the side's skill for the card if it is of this class, and otherwise nullptr.
    template <class T> static const T* GetSelected(int infoStaticId, bool isPlayer) {
        return dynamic_cast<const T*>(GetSelectedPerk(infoStaticId, isPlayer));
    }
    template <class T> static bool HasPerkActive(bool isPlayer, int infoStaticId) {
        return GetSelected<T>(infoStaticId, isPlayer) != nullptr;
    }

    // These change the player's choice. The caller saves the record.
    static void SelectPerk(const LevelPerk& perk);
    static void DeselectPerk(int infoStaticId);
    static engine::Event<int /*card*/, const LevelPerk* /*nullptr if the skill was removed*/> onPerkSelected;
};

} // namespace TDCore
