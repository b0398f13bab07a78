#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <vector>

/// The emotes and avatars that the player owns and has chosen.
class Cosmetics : RecordTopic {
public:
    // Gems for an emote or avatar that the player already has.
    static constexpr int duplicateEmoteGems = 25;
    static constexpr int duplicateAvatarGems = 25;

    explicit Cosmetics(UserData& user) : RecordTopic(user) {}

    const std::vector<int>& UnlockedEmotes() const;
    const std::vector<int>& CurrentEmotes() const; ///< By slot; -1 is empty.
    void SetUnlockedEmotes(std::vector<int> emotes);
    void SetCurrentEmotes(std::vector<int> emotes);
    /// Unlocks an emote and puts it into the first empty slot. Returns false if the player already had it.
    bool UnlockEmote(int emote, bool grantIfDuplicate);
    /// Replaces a chosen emote. Returns false if `chosen` isn't in a slot, or if `other` already is.
    bool SwapCurrentEmote(int chosen, int other);

    const std::vector<int>& UnlockedAvatars() const;
    int CurrentAvatar() const;
    void SetUnlockedAvatars(std::vector<int> avatars);
    void SetCurrentAvatar(int avatar);
    bool UnlockAvatar(int avatar, bool grantIfDuplicate);

private:
    bool RefuseDuplicate(bool isAvatar, int id, int gems);
};

/// Reports that an emote or avatar was unlocked, or would have been if the player hadn't already owned it.
struct CosmeticUnlock {
    bool isAvatar;
    int id;
    bool isNew;
    int gems; ///< Given instead of a duplicate.
};
