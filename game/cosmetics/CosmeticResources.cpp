/*
 * Loads the avatar and emote databases, validates them, and answers what exists and what the
 * player owns. Each database sits in a catalog, and the accessors return views of its records, not
 * copies. Ownership isn't stored in the records but comes from `UserData`, which holds lists of
 * ids. A startup check compares the two and unlocks what the player has earned in the meantime.
 */
#include "game/cosmetics/CosmeticResources.h"

#include "engine/assets/Assets.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/persistence/record/UserData.h"

namespace {

// Ids have to equal indexes because other code makes lists of ids by counting up to the size of
// the database. Inserting a record in the middle would also change what the ids in a player's data
// refer to.
template <class Record> void CheckPlaces(const std::vector<Record>& database, CatalogCheck& check) {
    check.That(!database.empty(), "there are no records");
    for (int place = 0; place < std::ssize(database); ++place)
        check.That(database[place].id == place, "id {} has index {}", database[place].id, place);
}

bool HasPicture(const engine::Picture& picture) { return engine::Assets::FindResource(picture.ToText()).has_value(); }

// Looks for references that lead nowhere: pictures, names, and the card or boss of an unlock
// condition. Unlike `CheckPlaces`, this needs the assets, the texts and the inventory.
template <class Record> void AuditRecords(const std::vector<Record>& database, CatalogCheck& check) {
    for (const Record& record : database) {
        check.That(HasPicture(record.picture), "{} has no picture", record.id);
        check.That(!record.GetCosmeticName().empty(), "{} has no name", record.id);
        const CosmeticUnlockCondition& condition = record.unlockCondition;
        if (condition.kind == UnlockConditions::GetCard)
            check.That(Inventory::Instance()->GetPlayerInfoStatic(condition.cardId) != nullptr,
                       "{} is unlocked by an unknown card", record.id);
        if (condition.kind == UnlockConditions::DefeatBoss)
            check.That(LocalizationManager::HasText("UnlockCond" + condition.bossName, XMLDatabase::Data),
                       "{} is unlocked by a boss without a name", record.id);
    }
}

struct Avatars {
    std::vector<AvatarCosmetic> avatarCosmetics;
    void Describe(engine::Fields& f) { f("avatarCosmetics", avatarCosmetics); }
    void Check(CatalogCheck& check) const { CheckPlaces(avatarCosmetics, check); }
    void Audit(CatalogCheck& check) const {
        AuditRecords(avatarCosmetics, check);
        // Tries every rank that `RankBorder` can produce, so raising `highestBorderRank` requires
        // a new picture for each added rank.
        for (int rank = 1; rank <= CosmeticResources::highestBorderRank; ++rank)
            check.That(HasPicture(CosmeticResources::RankBorder(rank)), "rank {} has no border", rank);
    }
};

struct Emotes {
    std::vector<EmoteCosmetic> emoteCosmetics;
    void Describe(engine::Fields& f) { f("emoteCosmetics", emoteCosmetics); }
    void Check(CatalogCheck& check) const { CheckPlaces(emoteCosmetics, check); }
    void Audit(CatalogCheck& check) const { AuditRecords(emoteCosmetics, check); }
};

Catalog<Avatars> avatarCatalog("databases/AvatarDB", &AssetManager::LoadAvatarDB);
Catalog<Emotes> emoteCatalog("databases/EmoteDB", &AssetManager::LoadEmoteDB);

// Searches by id instead of indexing, so negative or too large ids simply give nullptr. The
// pointer leads into the catalog's own record.
template <class Record> const Record* Find(std::span<const Record> database, int id) {
    const auto found = std::ranges::find(database, id, &Record::id);
    return found != database.end() ? &*found : nullptr;
}

// The tag is the kind followed by the id, such as "Avatar3", so a new record needs a text under
// that tag.
std::string NameOf(const char* kind, int id) {
    return LocalizationManager::GetTextWithTag(kind + std::to_string(id), {}, XMLDatabase::Data);
}

// Ownership is tested first, so the condition is evaluated only for cosmetics that are still
// missing.
bool IsDue(const Cosmetic& cosmetic, const std::vector<int>& owned) {
    return std::ranges::count(owned, cosmetic.id) == 0 && cosmetic.unlockCondition.ShouldUnlock();
}

// Hands `CheckAllUnlocks` to the startup step for cosmetics, which is why nothing else in this
// file calls it.
const StartupCheck cosmeticsCheck{StartupCheck::Step::CosmeticUnlocks, &CosmeticResources::CheckAllUnlocks};

} // namespace

void Cosmetic::Describe(engine::Fields& f) {
    f("id", id)("picture", picture)("hidden", hidden)("unlockCondition", unlockCondition);
}

void EmoteCosmetic::Describe(engine::Fields& f) {
    // `Describe` isn't virtual and this one hides the shared one, so without this call an emote
    // would lose its id, picture and unlock condition. Avatars add no fields and use the shared
    // one directly.
    Cosmetic::Describe(f);
    f("emoteType", emoteType)("showInDailyShop", showInDailyShop)("isLegendary", isLegendary);
}

std::string AvatarCosmetic::GetCosmeticName() const { return NameOf("Avatar", id); }
std::string EmoteCosmetic::GetCosmeticName() const { return NameOf("Emote", id); }

std::span<const AvatarCosmetic> CosmeticResources::AvatarDB() { return avatarCatalog.Get().avatarCosmetics; }
std::span<const EmoteCosmetic> CosmeticResources::EmoteDB() { return emoteCatalog.Get().emoteCosmetics; }

const AvatarCosmetic* CosmeticResources::GetAvatar(int id) { return Find(AvatarDB(), id); }
const EmoteCosmetic* CosmeticResources::GetEmote(int id) { return Find(EmoteDB(), id); }

// Looks only at the player's list and doesn't check whether the database has such a record.
bool CosmeticResources::AvatarIsUnlocked(int id) {
    return std::ranges::count(UserData::Instance()->UnlockedAvatars(), id) > 0;
}
bool CosmeticResources::EmoteIsUnlocked(int id) {
    return std::ranges::count(UserData::Instance()->UnlockedEmotes(), id) > 0;
}
bool CosmeticResources::EmoteIsCurrent(int id) {
    return std::ranges::count(UserData::Instance()->CurrentEmotes(), id) > 0;
}

engine::Picture CosmeticResources::RankBorder(int rank) {
    // Rank 0 gives the frame of rank 1, and rank 14 gives that of rank 10.
    return engine::Picture(fmt::format("AvatarBorders/RankBorder_{}", std::clamp(rank, 1, highestBorderRank)));
}

// Can run repeatedly, because owned cosmetics are skipped. Without the player's data it does
// nothing.
void CosmeticResources::CheckAllUnlocks() {
    if (!UserData::Available()) return;
    UserData& player = *UserData::Instance();
    // The owned list is requested again for each record, so it can reflect unlocks made earlier in
    // the loop.
    for (const EmoteCosmetic& emote : EmoteDB())
        if (IsDue(emote, player.UnlockedEmotes())) player.UnlockEmote(emote.id, true);
    // An avatar is reported only if `UnlockAvatar` returns true. Emotes unlocked above send no
    // report from here.
    for (const AvatarCosmetic& avatar : AvatarDB())
        if (IsDue(avatar, player.UnlockedAvatars()) && player.UnlockAvatar(avatar.id, true))
            Report::AvatarUnlocked(avatar.id, player.Arena());
}
