// Emotes and avatars as rewards. One that the player has already becomes gems.

#include "game/cosmetics/CosmeticResources.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"

namespace {

template <class Record>
RewardKind CosmeticKind(RewardKind kind, bool (Cosmetics::*unlock)(int, bool), int duplicateGems, RewardLook look,
                        const Record* (*find)(int)) {
    kind.prepare = [=](const RewardLine& line, RewardSource) -> RewardKind::Give {
        if (line.Id() < 0) return {};
        return [=] {
            const bool isNew = (*UserData::Instance().*unlock)(line.Id(), true);
            return Goods{isNew ? RewardLine{line.rewardType, 1, line.rewardId} : RewardLine::Gems(duplicateGems)};
        };
    };
    kind.look = [look = std::move(look), find](const RewardLine& line) {
        RewardLook own = look;
        if (const Record* cosmetic = find(line.Id())) own.name = LocText::Final(cosmetic->GetCosmeticName());
        own.picture = line.Id() < 0 ? "" : look.picture + line.rewardId;
        return own;
    };
    return kind;
}

const RegisteredReward registeredEmoteReward(
    CosmeticKind({.names = {"Emote"}, .popupTitle = "txtEmote", .popupHint = "changeEmoteMsg"}, &Cosmetics::UnlockEmote,
                 Cosmetics::duplicateEmoteGems, {RewardType::Emote, "Icons/Emotes/emote_", "txtEmote"},
                 &CosmeticResources::GetEmote));

const RegisteredReward registeredAvatarReward(
    CosmeticKind({.names = {"Avatar"}, .popupTitle = "txtAvatar", .popupHint = "changeAvatarMsg"},
                 &Cosmetics::UnlockAvatar, Cosmetics::duplicateAvatarGems,
                 {RewardType::Avatar, "Icons/Avatars/avatar_", "txtAvatar"}, &CosmeticResources::GetAvatar));

} // namespace
