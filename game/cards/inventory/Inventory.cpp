/*
 * Loads, holds and saves the player's cards. ReloadInventory reads the catalogs and then the
 * stored records, and AdoptCards joins the two: the record of a catalog card sits at the index
 * that equals its id. Records of cards that the catalog doesn't know follow behind and are kept
 * for later saves. Changes are marked with shouldSave, and StoreIfChanged passes them to Store,
 * which writes the file only if the audit agrees. A cloud copy and a deletion also go through
 * AdoptCards, so the derived lists are rebuilt in the same way.
 */
#include "game/cards/inventory/Inventory.h"

#include "engine/core/Json.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"
#include "game/cards/inventory/StoredCards.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/persistence/AuditUtils.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/AuditFields.h"
#include "game/persistence/transfer/SavedProgress.h"

#include <algorithm>

engine::Event<const PlayerInfoStatic*> Inventory::OnPlayerChange;
engine::Event<const PlayerInfoStatic*> Inventory::OnPlayerChangeLight;
engine::Event<int> Inventory::OnNumUpgradeChange;
engine::Event<int> Inventory::OnNumNewCardChange;

// The parts receive a reference to an inventory that is still being built, so their constructors
// may store it but not use it.
Inventory::Inventory()
    : Rosters(*this), CardUpgrades(*this), CardGrants(*this), ChestRolls(*this), CollectionQueries(*this),
      playerInfoDynamic(std::make_unique<PlayerInfoDynamicCatalog>()) {}
Inventory::~Inventory() = default;

void Inventory::OnCreate() {
    Singleton::OnCreate();
    PendingSaves::OnCollect.Subscribe(this, &Inventory::StoreIfChanged);
}

// ---------------------------------------------------------------- records

const PlayerInfoStatic* Inventory::GetPlayerInfoStatic(int id) const {
    return id >= 0 && id < std::ssize(playerInfoStatic) ? playerInfoStatic[id] : nullptr;
}

PlayerInfoDynamic* Inventory::GetPlayerInfoDynamic(int id) {
    // Both lengths matter. The records can be longer than the catalog, because unknown cards
    // follow at the end, and shorter after ReadCatalogs has added cards that AdoptCards hasn't
    // handled yet.
    const bool known = GetPlayerInfoStatic(id) != nullptr && id < std::ssize(playerInfoDynamic->playerDynamic);
    return known ? &playerInfoDynamic->playerDynamic[id] : nullptr;
}

void Inventory::CheckAndAddToNewCards(const PlayerInfoStatic& card) {
    if (std::find(newCards.begin(), newCards.end(), &card) != newCards.end()) return;
    card.SetIsNew(true);
    newCards.push_back(&card);
    OnNumNewCardChange(static_cast<int>(newCards.size()));
}

void Inventory::ViewedNewCard(const PlayerInfoStatic& card) {
    if (std::erase(newCards, &card) == 0) return;
    card.SetIsNew(false);
    OnNumNewCardChange(static_cast<int>(newCards.size()));
}

// ---------------------------------------------------------------- loading

void Inventory::ReloadInventory() {
    // Saves pending changes first, because the records are about to be replaced by what the file
    // holds.
    StoreIfChanged();
    ReadCatalogs();
    SessionInfo::Set("lastInventoryReport",
                     NbPrefs::GetString("lastInventoryReport")); // for the support team
    AuditUtils::TrackInvOp(finishedLoading ? InvOp::Reload : InvOp::LoadFromLocal);
    const auto json = FileLoad::LoadString(FileType::Inventory);
    AdoptCards(json ? StoredCards::Read(*json) : StoredCards::FromSnapshot());
}

void Inventory::ReadCatalogs() {
    CardCatalogs catalogs = CardCatalogs::Read();
    upgradeInfo = std::move(catalogs.upgrades);
    inventories = std::move(catalogs.rows);

    playerInfoStatic.clear();
    for (PlayerInfoStatic& card : catalogs.cards) {
        const std::size_t position = playerInfoStatic.size();
        // Reuses the card objects from earlier loads and overwrites their contents, so pointers to
        // cards stay valid across a reload. Objects are added if the catalog has grown, but not
        // removed if it has shrunk.
        if (position == cards.size()) cards.push_back(std::make_unique<PlayerInfoStatic>());
        *cards[position] = std::move(card);
        playerInfoStatic.push_back(cards[position].get());
        // A rarity without upgrades of its own in the table means that the card's own upgrades
        // count. A top level of 4 makes 5 levels, since levels start at 0.
        if (upgradeInfo.Find(cards[position]->rarity) == nullptr)
            upgradeInfo.maxOwnLevels = std::max(upgradeInfo.maxOwnLevels, cards[position]->ownUpgrades.TopLevel() + 1);
    }
}

/// Returns how many copies of the first card the player's record remembers, in case the cards' file is lost.
static int RememberedFirstCopies() {
    return UserData::Available() ? UserData::Instance()->userDataInfo.audit.firstPlayerCardCount : 0;
}

void Inventory::AdoptCards(StoredCards stored) {
    auto& records = playerInfoDynamic->playerDynamic;
    records.clear();
    // Gives each catalog card a fresh record first, so that cards the stored data doesn't mention
    // have one too.
    for (const PlayerInfoStatic* card : playerInfoStatic) records.emplace_back(*card);
    // Must be fixed before the loop, which makes the list longer. With 50 catalog cards, a record
    // with id 60 is appended at index 50, while one with id 7 replaces the record at index 7.
    const int known = static_cast<int>(records.size());
    for (PlayerInfoDynamic& record : stored.records) {
        if (record.id < 0 || record.id >= known) records.push_back(std::move(record));
        else records[record.id] = std::move(record);
    }
    // From now on, the audit compares the collection with this file, even if the player's record remembers more cards,
    // because the file may be a restored copy. Otherwise, the audit would refuse every save.
    AuditUtils::UpdateInvIntegrityParams(ForAudit());

    newCards.clear();
    for (const PlayerInfoStatic* card : playerInfoStatic) {
        PlayerInfoDynamic& record = records[card->id];
        // The exchange unlocks each starter card and tells whether it was locked. Only if card 0
        // was still locked does it get the remembered copies, and never fewer than its record has.
        if (card->starter && std::exchange(record.isLocked, false) && card->id == 0)
            record.cardCount = std::max(record.cardCount, RememberedFirstCopies());
        if (record.isNew) newCards.push_back(card);
    }
    BuildRostersWithStandIns();
    FindUpgradeableCards();
    shouldSave = stored.wereMended; // repaired decks alone are saved with the next change
    // Set before the events, so that listeners find the inventory loaded.
    finishedLoading = true;
    OnNumNewCardChange(static_cast<int>(newCards.size()));
    OnPlayerChange(nullptr);
}

void Inventory::BuildRostersWithStandIns() {
    // Copies the records before BuildRosters fills the decks, to compare who held a slot before
    // and after.
    const std::vector<PlayerInfoDynamic> stored = playerInfoDynamic->playerDynamic;
    BuildRosters();
    standIns.clear();
    for (std::size_t absent = playerInfoStatic.size(); absent < stored.size(); ++absent)
        for (int deck = 0; deck < numRosters; ++deck) {
            const int slot = stored[absent].rosterSlots[deck];
            for (const PlayerInfoStatic* card : playerInfoStatic)
                if (slot >= 0 && card->RosterSlots()[deck] == slot && stored[card->id].rosterSlots[deck] != slot)
                    standIns.push_back({card->id, deck, slot});
        }
}

// ---------------------------------------------------------------- saving

std::string Inventory::GetInventoryJson() const {
    PlayerInfoDynamicCatalog stored = *playerInfoDynamic;
    for (const StandIn& standIn : standIns)
        if (int& slot = stored.playerDynamic[standIn.card].rosterSlots[standIn.deck]; slot == standIn.slot) slot = -1;
    return engine::ToJson(stored);
}

void Inventory::StoreIfChanged() {
    // Before loading has finished, a save could replace the player's file with incomplete data.
    if (shouldSave && finishedLoading) Store(false);
}

std::vector<AuditedCard> Inventory::ForAudit() const {
    std::vector<AuditedCard> audited;
    for (const PlayerInfoStatic* card : playerInfoStatic)
        audited.push_back({card->CardCount(), card->Level(), !card->IsLocked()});
    return audited;
}

void Inventory::Store(bool isAccountDeletion) {
    // Cleared even if the audit refuses, so the same state isn't tried again until something marks
    // a new change.
    shouldSave = false;
    if (!AuditUtils::CheckInventoryIntegrity(ForAudit(), isAccountDeletion)) {
        AuditUtils::GenerateInventoryReport();
        FileSave::NoteRefused(FileType::Inventory);
        OnSaveRefused();
        return;
    }
    FileSave::Save(FileType::Inventory, GetInventoryJson());
    // The saved state becomes the one that the next save is compared with.
    AuditUtils::UpdateInvIntegrityParams(ForAudit());
    if (UserData::Available()) UserData::Instance()->SaveUserData(true);
    if (!isAccountDeletion) FileSave::OnUploadRequested(FileType::Inventory);
}

void Inventory::SaveInventoryFromCloud(const std::string& json) {
    AuditUtils::TrackInvOp(InvOp::LoadFromCloud);
    AdoptCards(StoredCards::Read(json)); // throws before anything is replaced if the text isn't valid
    FileSave::Save(FileType::Inventory, json);
}

void Inventory::DeleteInventory() {
    AuditUtils::TrackInvOp(InvOp::Delete);
    // Without stored records, the cards keep their fresh ones, and the starter cards are unlocked
    // again.
    AdoptCards({});
    // Tells the audit that the losses are intended, and saves without requesting an upload.
    Store(true);
}

static const SavedProgress::Owner inventoryFile{FileType::Inventory, &engine::FromJson<PlayerInfoDynamicCatalog>,
                                                [] { Inventory::Instance()->ReloadInventory(); }};
