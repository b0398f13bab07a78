#pragma once

#include "game/cards/catalog/CardCatalogs.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/chests/ChestRolls.h"
#include "game/cards/inventory/CardGrants.h"
#include "game/cards/inventory/CardUpgrades.h"
#include "game/cards/inventory/CollectionQueries.h"
#include "game/cards/inventory/Rosters.h"
#include "game/core/singletons/Singleton.h"

#include <memory>
#include <vector>

struct AuditedCard;
struct PlayerInfoDynamic;
struct PlayerInfoDynamicCatalog;
struct StoredCards;

/// The player's collection: the card catalog, and what the player has of each card. Its operations come from the base
/// classes, one for each topic.
///
///     Inventory::Instance()->AddCards(*card, 5);
///
/// The changes of a frame are saved together at its end.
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
    std::vector<const PlayerInfoStatic*> playerInfoStatic; ///< All cards, by id.
    UpgradeInfoData upgradeInfo;
    std::vector<InventoryInfo> inventories; ///< The rows of a deck.

    /// Returns nullptr if there is no such card.
    const PlayerInfoStatic* GetPlayerInfoStatic(int id) const;
    PlayerInfoDynamic* GetPlayerInfoDynamic(int id);

    // ------------------------------------------------ new cards
    const std::vector<const PlayerInfoStatic*>& NewCards() const { return newCards; }
    void CheckAndAddToNewCards(const PlayerInfoStatic& card);
    void ViewedNewCard(const PlayerInfoStatic& card);

    // ------------------------------------------------ loading and saving
    /// Reads or rereads the catalogs and the player's cards.
    void ReloadInventory();
    /// Saves the player's cards at the end of the frame.
    void SavePlayerInfoDynamicCatalog() { shouldSave = true; }
    std::string GetInventoryJson() const;
    /// Replaces the collection with one from the cloud.
    void SaveInventoryFromCloud(const std::string& json);
    /// Resets the collection to the starter cards.
    void DeleteInventory();

    // ------------------------------------------------ events
    /// Raised when a card has changed. The card is nullptr if another deck was selected or many cards have changed.
    static engine::Event<const PlayerInfoStatic*> OnPlayerChange;
    /// "Upgrade all" raises this instead of `OnPlayerChange`, once for each level. Subscribers must be quick.
    static engine::Event<const PlayerInfoStatic*> OnPlayerChangeLight;
    static engine::Event<int> OnNumUpgradeChange;
    static engine::Event<int> OnNumNewCardChange;
    /// Raised when the audit refuses to save the collection.
    inline static engine::Event<> OnSaveRefused;

    void OnCreate() override;

private:
    void ReadCatalogs();
    void AdoptCards(StoredCards stored);
    void BuildRostersWithStandIns();
    void StoreIfChanged();
    std::vector<AuditedCard> ForAudit() const;
    void Store(bool isAccountDeletion);

    std::vector<std::unique_ptr<PlayerInfoStatic>> cards; ///< Only grows, because other code keeps the addresses.
    /// Sorted by id, followed by the cards that this version of the game doesn't know.
    const std::unique_ptr<PlayerInfoDynamicCatalog> playerInfoDynamic;
    /// A card that has taken a place in a deck, because today's catalog lacks the card that belongs there. In the file,
    /// the missing card keeps its place.
    struct StandIn {
        int card, deck, slot;
    };
    std::vector<StandIn> standIns;
    std::vector<const PlayerInfoStatic*> newCards;
    bool finishedLoading = false;
    bool shouldSave = false;
};
