#include "game/persistence/record/UserData.h"
#include "game/ui/notices/ToasterManager.h"

namespace {

/// Tells players when they already own an emote or avatar, unless a reward shows it.
void Tell(const CosmeticUnlock& unlock) {
    if (unlock.isNew || (!unlock.isAvatar && unlock.gems > 0)) return; // those gems are shown as a reward
    const char* tag = unlock.isAvatar ? "txtAvatarAlreadyUnlocked" : "txtEmoteAlreadyUnlocked";
    if (unlock.gems > 0) tag = "txtDuplicateAvatar";
    ToasterManager::Toast({tag, {std::to_string(unlock.gems), "<sprite=0>"}});
}

const engine::PermanentSubscription toastsCosmetics(UserData::OnCosmeticUnlock, &Tell);

} // namespace
