#include "game/cards/inventory/Inventory.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/AuditUtils.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/record/UserData.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"

#include <algorithm>

engine::Event<const PlayerInfoStatic*> Inventory::OnPlayerChange;
engine::Event<const PlayerInfoStatic*> Inventory::OnPlayerChangeLight;
engine::Event<int> Inventory::OnNumUpgradeChange;
engine::Event<int> Inventory::OnNumNewCardChange;

namespace {

struct PlayerInfoStaticCatalog {
    std::vector<PlayerInfoStatic> playerStatic;
    void Describe(engine::Fields& f) { f("playerStatic", playerStatic); }
};
struct InventoryCatalog {
    std::vector<InventoryInfo> inventory;
    void Describe(engine::Fields& f) { f("inventory", inventory); }
};

template <class T> T Parse(const AssetManager::Text& catalog) {
    if (!catalog) throw std::runtime_error("A catalog of cards is missing");
    return engine::FromJson<T>(*catalog);
}

} // namespace

void InventoryInfo::Describe(engine::Fields& f) { f("type", type)("rosterCount", rosterCount); }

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
    StoreIfChanged();
    ReadCatalogs();
    ReadPlayersCards(FileLoad::LoadString(FileType::Inventory).value_or(std::string()));
}

void Inventory::ReadCatalogs() {
    upgradeInfo = Parse<UpgradeInfoData>(AssetManager::LoadInventoryUpgradeData());
    inventories = Parse<InventoryCatalog>(AssetManager::LoadInventoryData()).inventory;
    PlayerInfoStaticCatalog catalog = Parse<PlayerInfoStaticCatalog>(AssetManager::LoadPlayerData());

    playerInfoStatic.clear();
    for (PlayerInfoStatic& card : catalog.playerStatic) {
        const std::size_t position = playerInfoStatic.size();
        if (card.id != static_cast<int>(position))
            throw std::runtime_error("The card " + card.name + " doesn't stand at the position that its id says");
        if (position == cards.size()) cards.push_back(std::make_unique<PlayerInfoStatic>());
        *cards[position] = std::move(card);
        playerInfoStatic.push_back(cards[position].get());
    }
}

void Inventory::ReadPlayersCards(const std::string& json) {
    PlayerInfoDynamicCatalog stored;
    if (!json.empty()) {
        try {
            engine::FromJson(json, stored);
        } catch (const std::exception& error) {
            engine::Log::Warning("The player's cards can't be read: {}", error.what());
            engine::SetAside(FileTypes::Path(FileType::Inventory));
            SaveProblems::Report(SaveProblem::Kind::Lost, FileTypes::FileName(FileType::Inventory));
            stored = {};
        }
    }

    auto& records = playerInfoDynamic->playerDynamic;
    records.clear();
    for (const PlayerInfoStatic* card : playerInfoStatic) records.emplace_back(*card);
    const int known = static_cast<int>(records.size());
    for (PlayerInfoDynamic& record : stored.playerDynamic) {
        if (record.id < 0 || record.id >= known) records.push_back(std::move(record));
        else records[record.id] = std::move(record);
    }
    // What the file holds counts, even when the record remembers more: the file may be a restored copy, or the game was
    // killed between the two writes. Compared with anything else, no change would ever be stored again.
    AuditUtils::UpdateInvIntegrityParams(ForAudit());

    newCards.clear();
    for (const PlayerInfoStatic* card : playerInfoStatic) {
        if (card->starter) records[card->id].isLocked = false;
        if (records[card->id].isNew) newCards.push_back(card);
    }
    BuildRosters();
    FindUpgradeableCards();
    shouldSave = false; // what was repaired is stored with the next change
    finishedLoading = true;
    OnNumNewCardChange(static_cast<int>(newCards.size()));
    OnPlayerChange(nullptr);
}

// ---------------------------------------------------------------- saving

std::string Inventory::GetInventoryJson() const { return engine::ToJson(*playerInfoDynamic); }

void Inventory::StoreIfChanged() {
    if (shouldSave && finishedLoading) Store(false);
}

std::vector<AuditedCard> Inventory::ForAudit() const {
    std::vector<AuditedCard> audited;
    for (const PlayerInfoStatic* card : playerInfoStatic)
        audited.push_back({card->CardCount(), card->Level(), !card->IsLocked()});
    return audited;
}

void Inventory::Store(bool isAccountDeletion) {
    shouldSave = false;
    if (!AuditUtils::CheckInventoryIntegrity(ForAudit(), isAccountDeletion)) {
        AuditUtils::GenerateInventoryReport();
        OnSaveRefused();
        return;
    }
    FileSave::Save(FileType::Inventory, GetInventoryJson(), isAccountDeletion);
    AuditUtils::UpdateInvIntegrityParams(ForAudit());
    if (UserData::Available()) UserData::Instance()->SaveUserData(true);
    if (!isAccountDeletion) FileSave::OnUploadWanted(FileType::Inventory);
}

void Inventory::SaveInventoryFromCloud(const std::string& json) {
    AuditUtils::TrackInvOp(InvOp::LoadFromCloud);
    FileSave::Save(FileType::Inventory, json, true);
    ReadPlayersCards(json);
}

void Inventory::DeleteInventory() {
    AuditUtils::TrackInvOp(InvOp::Delete);
    ReadPlayersCards({});
    Store(true);
}
