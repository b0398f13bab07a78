#pragma once

#include "game/battle/board/BuildPlatform.h"
#include "game/battle/board/FreeGround.h"
#include "game/battle/board/TowerContract.h"
#include "game/core/singletons/SceneSingleton.h"

#include <functional>
#include <map>
#include <span>
#include <vector>

struct Sender;

namespace TDCore {

class Merge;

/// Owns both boards: their towers, the decks that the towers are drawn from, and each side's counters. Players' input,
/// bots, replays and the network change the boards through this class. On a guest, buying, merging and moving send a
/// request (`BoardRequests`), and the result arrives later.
///
/// If there is no manager, the lists are empty and nothing is built.
class TowerManager : public SceneSingleton<TowerManager> {
public:
    static constexpr float gridSize = 1; ///< In units. `Unit::supportRange` must be a little longer.
    static constexpr int deckSize = 5;
    static constexpr int pricePerPurchase = 10;

    engine::Ref<BuildPlatform> hostPlatform, guestPlatform;
    /// Whether players can put their towers at any free point beside the boards (`FreeGround`). Between two players,
    /// the master's setting applies.
    bool freeFormMode = false;
    bool useRandomSproutWeightedArray = false; ///< If true, high levels are rarer for random sprouts.

    /// Lays out both boards, assigns them to the sides, and takes the decks from the match's description.
    static void Init();
    static bool ReadyForSpawn() { return Available() && Instance()->ready; }

    // ---------------------------------------------------------------- the sides
    struct Side {
        engine::Ref<BuildPlatform> platform;
        std::vector<const UnitTower*> deck;
        std::vector<UnitTower*> towers; ///< In the order they were built.
        int spawnCounter = 0;           ///< Determines the price of the next tower.
        int comboTowerMergeCount = 1;
        std::map<int, int> towerMergeCount; ///< By template id.
    };
    /// Throws if there is no manager.
    static Side& GetSide(bool isPlayer) { return Instance()->sides[isPlayer]; }
    static BuildPlatform* GetPlatform(bool isPlayer) { return Read(isPlayer).platform.Get(); }

    /// Replaces `replacedPrefabID` in the side's deck with another template. If the deck doesn't contain
    /// `replacedPrefabID`, adds the template, provided that its card isn't in the deck yet and there is room (or
    /// `overrideLimit` is set).
    static void AddBuildable(int prefabID, bool isPlayer, int replacedPrefabID = -1, bool overrideLimit = false);
    static std::span<const UnitTower* const> GetDeck(bool isPlayer) { return Read(isPlayer).deck; }
    static bool DeckHas(bool isPlayer, int cardId);
    static int GetTowerCardLevel(bool isPlayer, int cardId);

    /// Returns a number that starts at 1 and rises with the side's merges of combo towers. Their damage depends on it.
    static int GetComboTowerMergeCount(bool isPlayer) { return Read(isPlayer).comboTowerMergeCount; }
    static void IncrementComboTowerCount(bool isPlayer);
    inline static engine::Event<bool /*isPlayer*/, int /*count*/> ComboTowerMergeCountChanged;

    // ---------------------------------------------------------------- towers and nodes
    // Copy a list before doing anything that could build or remove towers.
    static std::span<UnitTower* const> GetActiveTowerList();
    static std::span<UnitTower* const> GetActiveTowerList(bool isPlayer) { return Read(isPlayer).towers; }

    // These accept nodes of the side's board and nodes beside the boards.
    static const NodeTD* GetNode(bool isPlayer, int node);
    static UnitTower* GetTowerOnNode(bool isPlayer, int node);
    /// Returns the origin if there is no such node.
    static glm::vec3 GetNodePosition(bool isPlayer, int node);
    static bool IsBoardFull(bool isPlayer);
    /// Returns the node of the opposite board on which a replay repeats what was recorded at `node`.
    static int NodeTranslator(int node);
    /// Returns the rotation that makes things on the boards look upright to this device's player.
    static glm::quat Upright();

    /// Replaces the contents of `found` with the side's towers within `range` of `pos`.
    static void GetTowersWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, bool isPlayer);
    static int CountTowers(bool isPlayer, int prefabID);
    /// Returns how many of the side's towers have at least one of these effects.
    static int CountTowersWithEffect(bool isPlayer, std::span<const int> effectPrefabIDs);
    static int GetTowerStarCount(int prefabID, bool isPlayer);
    /// Returns whether the template's `limitInScene` allows one more tower in this match.
    static bool CheckTowerCounterLimit(const UnitTower& prefab);

    // ---------------------------------------------------------------- buying and building
    enum class Purchase { Bought, Unaffordable, BoardFull, NotReady };
    /// Builds a card from the side's deck on a free node, both usually random, if the side can pay.
    static Purchase BuyTower(bool isPlayer);
    /// Returns the price of the side's next tower, in hammers.
    static int GetTowerPrice(bool isPlayer) { return pricePerPurchase * Read(isPlayer).spawnCounter; }
    /// Buys a tower of this card. On the master, the price rises even if no tower could be built. A guest pays
    /// immediately, gets nullptr, and receives its tower later.
    static UnitTower* BuildNewTower(const UnitTower& prefab, bool isPlayer, int node, bool useRsc = true);

    /// Builds a tower and returns it, or nullptr if that isn't possible. Always returns nullptr on a guest. During a
    /// match, the master builds every tower with this function or the next one.
    static UnitTower* BuildTower(TowerContract contract);
    /// Like `BuildTower`, but doesn't raise `OnPreProcessBuildTower`.
    static UnitTower* BuildWithoutPreProcess(TowerContract contract);
    /// Builds a card from the side's deck, usually a random one, and returns the card's template.
    static const UnitTower* BuildRandomTower(TowerContract contract);
    /// Builds a random card for free. Returns false if the board is full.
    static bool BuildRandomTowerOnRandomNode(int level, bool isPlayer);
    /// Replaces a tower with a new one of another template, on the same node and with the same level.
    static UnitTower* ReplaceTower(UnitTower& tower, int prefabID);

    /// Adds an active tower to the lists and puts it on the node that its `nodeID` names.
    static void AddTower(UnitTower& tower);
    /// Registers a tower that a scene has placed: on the nearest node if that is close and free, otherwise on a board
    /// of its own.
    static void PreBuildTower(UnitTower& tower);
    /// Creates another board from `original` and lays out its nodes.
    static BuildPlatform& AddPlatform(const engine::SceneObject& original, const glm::vec3& position,
                                      const glm::quat& rotation);

    // ---------------------------------------------------------------- merging, moving, removing
    /// Returns false if the towers can't merge (`Merge::Test` says why) or a listener of `onPreprocessMergeE` has
    /// cancelled the merge.
    static bool MergeTower(UnitTower& dragged, UnitTower& target);
    static bool CanMoveTower(const UnitTower& tower, int node);
    static bool MoveTower(UnitTower& tower, int node);
    /// Removes a tower without its destruction effect. Has no effect on a guest.
    static void RemoveTowerImmediate(UnitTower& tower);
    /// Removes a tower from its board, but doesn't destroy it. Raises the match's events. A second call has no effect.
    static void RemoveTower(UnitTower& tower);
    static void DestroyAllTowers(bool isPlayer);
    /// Logs what happens to a tower, for testers who follow a match in the log.
    static void LogTower(const UnitTower& tower, std::string_view what);

    static bool CanAmmoRefill(const UnitTower& tower, const UnitTower& filler);
    static void RefillTowerAmmo(UnitTower& tower);
    static void PlayUpgradeTowerAnim(bool isPlayer, int prefabID);

    // ---------------------------------------------------------------- changing the rules
    inline static engine::Event<TowerContract&> OnPreProcessBuildTower;
    /// Raised after the merge effect has run, and before the merge's result is built.
    inline static engine::Event<Merge&> ModifyMergeResult;

    /// Rules that can differ from match to match.
    struct Rules {
        std::function<bool(const UnitTower&)> mayMove; ///< If unset, towers can't move to other nodes of the board.
        std::function<bool(const UnitTower&)> mayDrag; ///< If set, limits which towers the player may drag.
        std::function<void(int& level, bool isPlayer)> checkMergeBonus;
        int highestMergeBonus = 0; ///< The most levels that `checkMergeBonus` can add.
        bool buildsByHand = false; ///< Whether players choose where they build their towers.
        /// Returns the position of the player's next card in their deck, or -1 for a random card.
        std::function<int(bool isPurchase)> chooseCard;
        /// Set by testers: the deck position of the cards that the player buys, or -1. `ForceBuildIndex` takes
        /// precedence over `chooseCard`, and `chooseCard` over `PreSetBuildingOverride`.
        int PreSetBuildingOverride = -1, ForceBuildIndex = -1;
    };
    Rules rules;

    void OnStart() override { Init(); }
    void Describe(engine::Fields& f) override;

    /// Creates a tower on this device. Runs on the master, and on the guest when the master has announced the tower.
    static UnitTower* OnTowerSpawned(const Sender& sender, int prefabID, bool sendersSide, int node, int level,
                                     bool showMergeEffect, bool playSpawnAnim, int buildNumber,
                                     const std::string& towerArgs);

private:
    friend class UnitTower;
    friend class FreeGround;
    static const Side& Read(bool isPlayer);
    /// Removes a tower from the lists and its node without raising events. Returns false if it was in no list.
    static bool Forget(UnitTower& tower);
    static void CreatePlatformForTower(UnitTower& tower);
    static const UnitTower* DrawCard(bool isPlayer, bool isPurchase);

    Side sides[2];
    std::vector<UnitTower*> activeTowers;
    FreeGround freeGround;
    int towerCounter = 0;
    bool ready = false;
};

} // namespace TDCore
