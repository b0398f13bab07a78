// Emotes and avatars as rewards. If the player already has one, they get gems instead.

#include "game/cosmetics/CosmeticResources.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"

namespace {

// Ids double as positions in the database, so a record has to stand at the index that equals its
// id. With 3 records, ids 0 to 2 are found, while 3 and -1 give nullptr.
template <class Record> const Record* RecordOf(std::span<const Record> database, int id) {
    return id >= 0 && id < std::ssize(database) ? &database[id] : nullptr;
}

template <class Record>
RewardKind CosmeticKind(RewardKind kind, bool (Cosmetics::*unlock)(int, bool), int duplicateGems, RewardType type,
                        std::span<const Record> (*database)()) {
    // Refuses a bad id with an empty Give before anything is granted. The unlock itself only
    // happens when the returned function runs, and its result decides between the cosmetic and the
    // gems for a duplicate.
    kind.prepare = [=](const RewardLine& line, RewardSource) -> RewardKind::Give {
        const bool isKnown =
            database().empty() || RecordOf(database(), line.Id()) != nullptr; // a missing database accepts any id
        if (line.Id() < 0 || !isKnown) return {};
        return [=] {
            const bool isNew = (*UserData::Instance().*unlock)(line.Id(), true);
            return Goods{isNew ? RewardLine{line.rewardType, 1, line.rewardId} : RewardLine::Gems(duplicateGems)};
        };
    };
    // The title is copied because the lambda is stored in the same `kind` that is then returned.
    // An id without a record still gets a look, with the general title and no picture.
    kind.look = [type, name = kind.popupTitle, database](const RewardLine& line) {
        const Record* cosmetic = RecordOf(database(), line.Id());
        if (cosmetic == nullptr) return RewardLook{.type = type, .name = name};
        return RewardLook{type, cosmetic->picture.ToText(), LocText::Final(cosmetic->GetCosmeticName())};
    };
    return kind;
}

const RegisteredReward registeredEmoteReward(
    CosmeticKind({.names = {"Emote"}, .popupTitle = "txtEmote", .popupHint = "changeEmoteMsg"}, &Cosmetics::UnlockEmote,
                 Cosmetics::duplicateEmoteGems, RewardType::Emote, &CosmeticResources::EmoteDB));

const RegisteredReward registeredAvatarReward(CosmeticKind(
    {.names = {"Avatar"}, .popupTitle = "txtAvatar", .popupHint = "changeAvatarMsg"}, &Cosmetics::UnlockAvatar,
    Cosmetics::duplicateAvatarGems, RewardType::Avatar, &CosmeticResources::AvatarDB));

} // namespace
