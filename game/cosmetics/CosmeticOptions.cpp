/*
 * Gives testers a "Cosmetics" group with an id to enter and actions that change which emotes and
 * avatars the player owns. The two actions for a single cosmetic read the entered id when they
 * run. Every action comes with a condition that asks for the player's data, because its function
 * uses that data without checking.
 */
#include "game/core/Constants.h"
#include "game/core/testers/Option.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"

#include <numeric>

namespace CosmeticOptions {
namespace {

int cosmeticID = 0;

// A count of 3 gives 0, 1 and 2. These serve as ids because a cosmetic's id is its index in the
// database.
std::vector<int> IdsBelow(std::size_t count) {
    std::vector<int> ids(count);
    std::iota(ids.begin(), ids.end(), 0);
    return ids;
}

void SetUnlockedEmotesToDefault() {
    UserData::Instance()->SetUnlockedEmotes(Constants::defaultEmotes);
    // The slots are reset as well, since they could still hold an emote that the player no longer
    // owns.
    UserData::Instance()->SetCurrentEmotes(Constants::defaultCurrentEmotes);
}

void UnlockAllCosmetics() {
    UserData::Instance()->SetUnlockedEmotes(IdsBelow(CosmeticResources::EmoteDB().size()));
    UserData::Instance()->SetUnlockedAvatars(IdsBelow(CosmeticResources::AvatarDB().size()));
}

const testers::Option idOption{"Cosmetics", "CosmeticID", &cosmeticID, {.announced = ""}};
// The actions for a single cosmetic also require that a record with the entered id exists, so an
// unknown id is never unlocked.
const testers::Action actions[] = {
    {"Cosmetics", "SetUnlockedEmotesToDefault", &SetUnlockedEmotesToDefault, {.needs = &UserData::Available}},
    {"Cosmetics", "UnlockAllCosmetics", &UnlockAllCosmetics, {.needs = &UserData::Available}},
    {"Cosmetics",
     "UnlockEmote",
     [] { UserData::Instance()->UnlockEmote(cosmeticID, true); },
     {.needs = [] { return UserData::Available() && CosmeticResources::GetEmote(cosmeticID) != nullptr; }}},
    {"Cosmetics",
     "UnlockAvatar",
     [] { UserData::Instance()->UnlockAvatar(cosmeticID, true); },
     {.needs = [] { return UserData::Available() && CosmeticResources::GetAvatar(cosmeticID) != nullptr; }}},
};

} // namespace
} // namespace CosmeticOptions
