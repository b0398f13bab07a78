#pragma once

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/CardGrants.h"
#include "game/cards/inventory/CardUpgrades.h"
#include "game/cards/chests/ChestRolls.h"
#include "game/cards/inventory/CollectionQueries.h"
#include "game/cards/inventory/Rosters.h"
#include "game/core/singletons/Singleton.h"
#include "game/cards/catalog/CardCatalogs.h"

#include <memory>
#include <vector>

struct AuditedCard;
struct PlayerInfoDynamic;
struct PlayerInfoDynamicCatalog;
struct StoredCards;

/// The player's collection: the card catalog, and what the player has of each card. The operations come from the topics
/// that it is made of.
///
///     Inventory::Instance()->AddCards(*card, 5);
///
/// One write at the end of the frame stores whatever changed in it.
class Inventory : public Singleton<Inventory>,
                  public Rosters,
                  public CardUpgrades,
                  public CardGrants,
                  public ChestRolls,
                  public CollectionQueries {
public:
    Inventory();
    ~Inventory() override;

    static bool FinishedLoading() { return Available() && Instance()->finishedLoading; }

    // ------------------------------------------------ the catalogs
    std::vector<const PlayerInfoStatic*> playerInfoStatic; ///< All cards by id.
    UpgradeInfoData upgradeInfo;
    std::vector<InventoryInfo> inventories; ///< The rows of a deck.

    /// None when there is no such card.
    const PlayerInfoStatic* GetPlayerInfoStatic(int id) const;
    PlayerInfoDynamic* GetPlayerInfoDynamic(int id);

    // ------------------------------------------------ new cards
    const std::vector<const PlayerInfoStatic*>& NewCards() const { return newCards; }
    void CheckAndAddToNewCards(const PlayerInfoStatic& card);
    void ViewedNewCard(const PlayerInfoStatic& card);

    // ------------------------------------------------ loading and saving
    /// Reads the catalogs and the player's cards, again if need be. Start-up calls it once the content is there.
    void ReloadInventory();
    /// The cards changed: they are stored at the end of this frame.
    void SavePlayerInfoDynamicCatalog() { shouldSave = true; }
    std::string GetInventoryJson() const;
    /// Takes a collection that comes from the cloud.
    void SaveInventoryFromCloud(const std::string& json);
    /// Back to a new player's cards.
    void DeleteInventory();

    // ------------------------------------------------ events
    /// A card changed; none when the selected deck did.
    static engine::Event<const PlayerInfoStatic*> OnPlayerChange;
    /// The same for each step of many that are done at once: for what is cheap to draw again.
    static engine::Event<const PlayerInfoStatic*> OnPlayerChangeLight;
    static engine::Event<int> OnNumUpgradeChange;
    static engine::Event<int> OnNumNewCardChange;
    /// The collection has lost cards in a way that no rule explains, and isn't stored.
    inline static engine::Event<> OnSaveRefused;

    void OnCreate() override;

private:
    void ReadCatalogs();
    void AdoptCards(StoredCards stored);
    void BuildRostersWithStandIns();
    void StoreIfChanged();
    std::vector<AuditedCard> ForAudit() const;
    void Store(bool isAccountDeletion);

    std::vector<std::unique_ptr<PlayerInfoStatic>> cards; ///< Only ever grows: others hold their addresses.
    /// By id, then those of cards that this version doesn't know.
    const std::unique_ptr<PlayerInfoDynamicCatalog> playerInfoDynamic;
    /// A card that fills the place of one that today's catalog lacks. The file keeps the place for the absent one.
    struct StandIn {
        int card, deck, slot;
    };
    std::vector<StandIn> standIns;
    std::vector<const PlayerInfoStatic*> newCards;
    bool finishedLoading = false;
    bool shouldSave = false;
};
