/*
 * Collects the ids of newly unlocked cosmetics in two sets, one for avatars and one for emotes,
 * until a window asks for badges on its tiles. The sets live in memory only, so a restart empties
 * them.
 */
#include "game/cosmetics/screens/CosmeticNews.h"

#include "engine/scene/Layout.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"

#include <set>

namespace {

std::set<int> newAvatars, newEmotes;

void Note(const CosmeticUnlock& unlock) {
    if (CosmeticNews::IsNews(unlock)) (unlock.isAvatar ? newAvatars : newEmotes).insert(unlock.id);
}

// Subscribes during static initialization, so unlocks are noted even if no cosmetics window has
// been opened yet.
const engine::PermanentSubscription notesNewCosmetics(UserData::OnCosmeticUnlock, &Note);

} // namespace

bool CosmeticNews::IsNews(const CosmeticUnlock& unlock) {
    const Cosmetic* record = unlock.isAvatar ? static_cast<const Cosmetic*>(CosmeticResources::GetAvatar(unlock.id))
                                             : CosmeticResources::GetEmote(unlock.id);
    return unlock.isNew && record != nullptr && record->unlockCondition.kind != UnlockConditions::AlwaysUnlocked;
}

void CosmeticNews::MarkTiles(bool ofAvatars, const engine::SceneObject& grid) {
    // Takes the ids out of the set before the loop, so each is handled once. An id without a tile
    // in this grid is dropped too.
    for (const int id : std::exchange(ofAvatars ? newAvatars : newEmotes, {}))
        if (engine::SceneObject* tile = grid.Find(fmt::format("{}{}", ofAvatars ? "Avatar" : "Emote", id)))
            engine::Instantiate(engine::Layout::Template("cards/NewBadge"), tile)->name = "New";
}
