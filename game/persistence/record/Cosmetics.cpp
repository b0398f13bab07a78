/*
 * Manages which emotes and avatars the player owns and which are in use, all stored in the record.
 * Each change goes into the record first, is then saved, and only then raises its event, so
 * listeners see the new state. Unlocking something already owned changes no list; it can pay gems
 * instead and is reported as a duplicate.
 */
#include "game/persistence/record/Cosmetics.h"

#include "game/persistence/record/UserData.h"

namespace {
auto Find(std::vector<int>& ids, int id) { return std::find(ids.begin(), ids.end(), id); }
} // namespace

const std::vector<int>& Cosmetics::UnlockedEmotes() const { return Info().unlockedEmotes; }
const std::vector<int>& Cosmetics::CurrentEmotes() const { return Info().currentEmotes; }
const std::vector<int>& Cosmetics::UnlockedAvatars() const { return Info().unlockedAvatars; }
int Cosmetics::CurrentAvatar() const { return Info().currentAvatar; }

// Returns false in all cases, so that the unlock methods can return its result directly. With 0
// gems nothing is paid, but the event is still raised, with false as its third value to tell it
// from a real unlock.
bool Cosmetics::RefuseDuplicate(bool isAvatar, int id, int gems) {
    if (gems > 0) user.AddPremiumCurrency(gems);
    UserData::OnCosmeticUnlock({isAvatar, id, false, gems});
    return false;
}

// ---------------------------------------------------------------- emotes

void Cosmetics::SetUnlockedEmotes(std::vector<int> emotes) {
    Info().unlockedEmotes = std::move(emotes);
    Save();
    UserData::OnEmoteChange();
}

void Cosmetics::SetCurrentEmotes(std::vector<int> emotes) {
    Info().currentEmotes = std::move(emotes);
    Save();
    UserData::OnEmoteChange();
}

// Returns whether the emote is new. `grantIfDuplicate` decides only whether a duplicate pays gems.
bool Cosmetics::UnlockEmote(int emote, bool grantIfDuplicate) {
    auto& owned = Info().unlockedEmotes;
    if (Find(owned, emote) != owned.end())
        return RefuseDuplicate(false, emote, grantIfDuplicate ? duplicateEmoteGems : 0);
    owned.push_back(emote);
    auto& chosen = Info().currentEmotes;
    // A new emote goes into the first free slot. With slots 4, `noEmote`, `noEmote`, unlocking 7
    // gives 4, 7, `noEmote`. If no slot is free, the chosen emotes stay as they are.
    if (const auto empty = Find(chosen, UserDataInfo::noEmote); empty != chosen.end()) *empty = emote;
    Save();
    UserData::OnEmoteChange();
    UserData::OnCosmeticUnlock({false, emote, true, 0});
    return true;
}

// Puts `other` into the slot of `chosen`. Refuses if `chosen` is in no slot or `other` already has
// one, because an emote would then be chosen twice. Equal arguments are refused for the same
// reason.
bool Cosmetics::SwapCurrentEmote(int chosen, int other) {
    // Works on a copy, so a refused swap leaves the record untouched and a successful one is
    // stored, saved and announced by `SetCurrentEmotes`.
    std::vector<int> emotes = CurrentEmotes();
    const auto slot = Find(emotes, chosen);
    if (slot == emotes.end() || Find(emotes, other) != emotes.end()) return false;
    *slot = other;
    SetCurrentEmotes(std::move(emotes));
    return true;
}

// ---------------------------------------------------------------- avatars

void Cosmetics::SetUnlockedAvatars(std::vector<int> avatars) {
    Info().unlockedAvatars = std::move(avatars);
    Save();
    UserData::OnAvatarChange(user.TotalTrophies());
}

void Cosmetics::SetCurrentAvatar(int avatar) {
    Info().currentAvatar = avatar;
    Save();
    UserData::OnAvatarChange(user.TotalTrophies());
}

bool Cosmetics::UnlockAvatar(int avatar, bool grantIfDuplicate) {
    auto& owned = Info().unlockedAvatars;
    if (Find(owned, avatar) != owned.end())
        return RefuseDuplicate(true, avatar, grantIfDuplicate ? duplicateAvatarGems : 0);
    owned.push_back(avatar);
    Save();
    UserData::OnAvatarChange(user.TotalTrophies());
    UserData::OnCosmeticUnlock({true, avatar, true, 0});
    return true;
}
