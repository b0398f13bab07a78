#pragma once

#include "engine/drawing/Picture.h"
#include "game/cosmetics/CosmeticUnlockCondition.h"

#include <span>

/// What players show of themselves. An id is the record's place in its database.
struct Cosmetic {
    int id = -1;
    engine::Picture picture;
    bool hidden = false; ///< It is in no list from which the player chooses.
    CosmeticUnlockCondition unlockCondition;

    void Describe(engine::Fields& f);
};

struct AvatarCosmetic : Cosmetic {
    std::string GetCosmeticName() const;
};

enum class EmoteType { Thinking, Mad, Sad, Happy, Taunt, Shock, Gg };

struct EmoteCosmetic : Cosmetic {
    EmoteType emoteType = EmoteType::Happy; ///< Its mood: how it moves, and when bots use it.
    bool showInDailyShop = true, isLegendary = false;

    std::string GetCosmeticName() const;
    void Describe(engine::Fields& f);
};

/// The databases "AvatarDB" and "EmoteDB". One that is missing has no records.
namespace CosmeticResources {

std::span<const AvatarCosmetic> AvatarDB();
std::span<const EmoteCosmetic> EmoteDB();
// None for an unknown id.
const AvatarCosmetic* GetAvatar(int id);
const EmoteCosmetic* GetEmote(int id);

bool AvatarIsUnlocked(int id);
bool EmoteIsUnlocked(int id);
bool EmoteIsCurrent(int id); ///< It is in one of his slots.

inline constexpr int highestBorderRank = 10;
/// The frame around an avatar. Ranks count from 1; those above the highest get its frame.
engine::Picture RankBorder(int rank);

/// Those that a bot may show; drawn anew each time.
template <class Record>
std::vector<Record> GetAiUnlocked(std::span<const Record> database, int botTrophies, bool botIsVip) {
    std::vector<Record> allowed;
    for (const Record& record : database)
        if (record.unlockCondition.ShouldAiUnlock(botTrophies, botIsVip)) allowed.push_back(record);
    return allowed;
}

/// Gives the player all that he has earned and lacks.
void CheckAllUnlocks();

} // namespace CosmeticResources
