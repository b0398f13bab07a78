/*
 * Reads and changes the owned and chosen emotes and avatars in the player's record. Changes follow
 * one order: update the record, save it, then raise the events, so that listeners find the new
 * state. Unlocking something already owned leaves the lists alone and may pay gems instead.
 */
#include "game/persistence/record/topics/Cosmetics.h"

#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CosmeticFields.h"

namespace {
auto Find(std::vector<int>& ids, int id) { return std::find(ids.begin(), ids.end(), id); }
} // namespace

const std::vector<int>& Cosmetics::UnlockedEmotes() const { return Info().cosmetics.unlockedEmotes; }
const std::vector<int>& Cosmetics::CurrentEmotes() const { return Info().cosmetics.currentEmotes; }
const std::vector<int>& Cosmetics::UnlockedAvatars() const { return Info().cosmetics.unlockedAvatars; }
int Cosmetics::CurrentAvatar() const { return Info().cosmetics.currentAvatar; }

// The result is always false, so that the unlock methods can return it as their own. The event is
// raised even if no gems are paid.
bool Cosmetics::RefuseDuplicate(bool isAvatar, int id, int gems) {
    if (gems > 0) user.AddPremiumCurrency(gems);
    UserData::OnCosmeticUnlock({isAvatar, id, false, gems});
    return false;
}

// ---------------------------------------------------------------- emotes

void Cosmetics::SetUnlockedEmotes(std::vector<int> emotes) {
    Info().cosmetics.unlockedEmotes = std::move(emotes);
    Save();
    UserData::OnEmoteChange();
}

void Cosmetics::SetCurrentEmotes(std::vector<int> emotes) {
    Info().cosmetics.currentEmotes = std::move(emotes);
    Save();
    UserData::OnEmoteChange();
}

bool Cosmetics::UnlockEmote(int emote, bool grantIfDuplicate) {
    auto& owned = Info().cosmetics.unlockedEmotes;
    if (Find(owned, emote) != owned.end())
        return RefuseDuplicate(false, emote, grantIfDuplicate ? duplicateEmoteGems : 0);
    owned.push_back(emote);
    auto& chosen = Info().cosmetics.currentEmotes;
    // Fills the first free slot: {3, -1, -1} becomes {3, 7, -1} for emote 7. If no slot is free,
    // the emote is owned but not chosen.
    if (const auto empty = Find(chosen, CosmeticFields::noEmote); empty != chosen.end()) *empty = emote;
    Save();
    UserData::OnEmoteChange();
    UserData::OnCosmeticUnlock({false, emote, true, 0});
    return true;
}

bool Cosmetics::SwapCurrentEmote(int chosen, int other) {
    // Works on a copy, so a refused swap leaves the record untouched, and `SetCurrentEmotes` does
    // the saving.
    std::vector<int> emotes = CurrentEmotes();
    const auto slot = Find(emotes, chosen);
    // Refusing an `other` that is already chosen keeps the swap from putting one emote in two
    // slots. It also refuses to swap an emote with itself.
    if (slot == emotes.end() || Find(emotes, other) != emotes.end()) return false;
    *slot = other;
    SetCurrentEmotes(std::move(emotes));
    return true;
}

// ---------------------------------------------------------------- avatars

void Cosmetics::SetUnlockedAvatars(std::vector<int> avatars) {
    Info().cosmetics.unlockedAvatars = std::move(avatars);
    Save();
    UserData::OnAvatarChange(user.TotalTrophies());
}

void Cosmetics::SetCurrentAvatar(int avatar) {
    Info().cosmetics.currentAvatar = avatar;
    Save();
    UserData::OnAvatarChange(user.TotalTrophies());
}

bool Cosmetics::UnlockAvatar(int avatar, bool grantIfDuplicate) {
    auto& owned = Info().cosmetics.unlockedAvatars;
    if (Find(owned, avatar) != owned.end())
        return RefuseDuplicate(true, avatar, grantIfDuplicate ? duplicateAvatarGems : 0);
    // Unlike a new emote, a new avatar isn't put to use here; `currentAvatar` stays as it was.
    owned.push_back(avatar);
    Save();
    UserData::OnAvatarChange(user.TotalTrophies());
    UserData::OnCosmeticUnlock({true, avatar, true, 0});
    return true;
}
