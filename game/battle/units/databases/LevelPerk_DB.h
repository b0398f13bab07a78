#pragma once

#include "engine/core/Event.h"
#include "game/battle/perks/LevelPerk.h"

#include <vector>

namespace TDCore {

/// The card perks, and which of them each side has chosen: at most one for a card.
class LevelPerk_DB {
public:
    /// All of them, or those that can be had.
    static const std::vector<const LevelPerk*>& GetList(bool activeOnly);
    /// A card's perks that this season offers.
    static std::vector<const LevelPerk*> GetListForTower(int infoStaticId, bool ignoreObtainable = false);

    static const LevelPerk* GetPrefab(int prefabID);
    /// Among those that can be had. Of several with one id the last.
    static const LevelPerk* GetByStaticPerkId(int id);

    /// None when the side has chosen none for the card. In a match its description says so; in the menu the player's
    /// record does, and choices that name no perk are dropped on the way.
    static const LevelPerk* GetSelectedPerk(int infoStaticId, bool isPlayer);
    /// The same, if it is of this class.
    template <class T> static const T* GetSelected(int infoStaticId, bool isPlayer) {
        return dynamic_cast<const T*>(GetSelectedPerk(infoStaticId, isPlayer));
    }
    template <class T> static bool HasPerkActive(bool isPlayer, int infoStaticId) {
        return GetSelected<T>(infoStaticId, isPlayer) != nullptr;
    }

    // The player's choice. Whoever changes it saves the record.
    static void SelectPerk(const LevelPerk& perk);
    static void DeselectPerk(int infoStaticId);
    static engine::Event<int /*card*/, const LevelPerk* /*none: taken away*/> onPerkSelected;
};

} // namespace TDCore
