#pragma once

#include "engine/drawing/Picture.h"
#include "game/cosmetics/CosmeticUnlockCondition.h"

#include <span>

/// An avatar or an emote. The id is the record's index in its database.
struct Cosmetic {
    int id = -1;
    engine::Picture picture;
    bool hidden = false; ///< Excluded from the lists from which players choose.
    CosmeticUnlockCondition unlockCondition;

    void Describe(engine::Fields& f);
};

struct AvatarCosmetic : Cosmetic {
    std::string GetCosmeticName() const;
};

enum class EmoteType { Thinking, Mad, Sad, Happy, Taunt, Shock, Gg };

struct EmoteCosmetic : Cosmetic {
    EmoteType emoteType = EmoteType::Happy; ///< Decides how the emote moves, and when bots use it.
    bool showInDailyShop = true, isLegendary = false;

    std::string GetCosmeticName() const;
    void Describe(engine::Fields& f);
};

/// The databases "AvatarDB" and "EmoteDB". If a database is missing, it has no records.
namespace CosmeticResources {

std::span<const AvatarCosmetic> AvatarDB();
std::span<const EmoteCosmetic> EmoteDB();
// These return nullptr for an unknown id.
const AvatarCosmetic* GetAvatar(int id);
const EmoteCosmetic* GetEmote(int id);

bool AvatarIsUnlocked(int id);
bool EmoteIsUnlocked(int id);
bool EmoteIsCurrent(int id); ///< Returns whether the emote is in one of the player's slots.

inline constexpr int highestBorderRank = 10;
/// Returns the frame around an avatar. Ranks are counted from 1, and those above the highest use its frame.
engine::Picture RankBorder(int rank);

/// Returns the records that a bot may use. Some of them are drawn at random in each call.
template <class Record>
std::vector<Record> GetAiUnlocked(std::span<const Record> database, int botTrophies, bool botIsVip) {
    std::vector<Record> allowed;
    for (const Record& record : database)
        if (record.unlockCondition.ShouldAiUnlock(botTrophies, botIsVip)) allowed.push_back(record);
    return allowed;
}

/// Gives the player the cosmetics that they have earned but don't have yet.
void CheckAllUnlocks();

} // namespace CosmeticResources
