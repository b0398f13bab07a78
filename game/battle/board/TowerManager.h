#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/battle/board/BuildPlatform.h"
#include "game/battle/board/FreeGround.h"
#include "game/battle/board/TowerContract.h"

#include <functional>
#include <map>
#include <span>
#include <vector>

struct Sender;

namespace TDCore {

class Merge;

/// Owns both boards: their towers, the decks that they are drawn from, and what each side has done so far. Fingers,
/// bots, replays and the network all buy, merge, move and remove through it, for either side. On a guest each of these
/// becomes a request (`BoardRequests`), and what comes of it arrives later.
///
/// Without a manager the lists are empty and nothing is built.
class TowerManager : public SceneSingleton<TowerManager> {
public:
    static constexpr float gridSize = 1; ///< `Unit::supportRange` and the roads are made for it.
    static constexpr int deckSize = 5;
    static constexpr int pricePerPurchase = 10;

    engine::Ref<BuildPlatform> hostPlatform, guestPlatform;
    /// Players put their towers at any free point beside the boards (`FreeGround`). Between two players the master's
    /// setting is the match's.
    bool freeFormMode = false;
    bool useRandomSproutWeightedArray = false; ///< Random sprouts reach high levels less often than low ones.

    /// Lays out both boards, gives the player the one at his end, and takes the decks from the match's description.
    static void Init();
    static bool ReadyForSpawn() { return Available() && Instance()->ready; }

    // ---------------------------------------------------------------- the sides
    struct Side {
        engine::Ref<BuildPlatform> platform;
        std::vector<const UnitTower*> deck;
        std::vector<UnitTower*> towers; ///< In the order of building.
        int spawnCounter = 0;           ///< Towers bought.
        int comboTowerMergeCount = 1;
        std::map<int, int> towerMergeCount; ///< By template id.
    };
    /// Throws without a manager.
    static Side& GetSide(bool isPlayer) { return Instance()->sides[isPlayer]; }
    static BuildPlatform* GetPlatform(bool isPlayer) { return Read(isPlayer).platform.Get(); }

    /// Adds a template to a deck that has room and lacks it, or puts it in the place of another.
    static void AddBuildable(int prefabID, bool isPlayer, int replacedPrefabID = -1, bool overrideLimit = false);
    static std::span<const UnitTower* const> GetDeck(bool isPlayer) { return Read(isPlayer).deck; }
    static bool DeckHas(bool isPlayer, int cardId);
    static int GetTowerCardLevel(bool isPlayer, int cardId);

    /// One more than the side's merges of combo towers: what they live from.
    static int GetComboTowerMergeCount(bool isPlayer) { return Read(isPlayer).comboTowerMergeCount; }
    static void IncrementComboTowerCount(bool isPlayer);
    inline static engine::Event<bool /*isPlayer*/, int /*count*/> ComboTowerMergeCountChanged;

    // ---------------------------------------------------------------- who stands where
    // Copy a list before doing anything that could build or remove.
    static std::span<UnitTower* const> GetActiveTowerList();
    static std::span<UnitTower* const> GetActiveTowerList(bool isPlayer) { return Read(isPlayer).towers; }

    // A node of the side's board, or one beside both.
    static const NodeTD* GetNode(bool isPlayer, int node);
    static UnitTower* GetTowerOnNode(bool isPlayer, int node);
    /// The origin when there is no such node.
    static glm::vec3 GetNodePosition(bool isPlayer, int node);
    static bool IsBoardFull(bool isPlayer);
    /// The node of the other board on which a recorded match plays this one.
    static int NodeTranslator(int node);
    /// How things on the boards are turned, so that this device's player sees them upright.
    static glm::quat Upright();

    /// A side's towers near a place.
    static void GetTowersWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, bool isPlayer);
    static int CountTowers(bool isPlayer, int prefabID);
    /// How many of a side's towers have one of these effects.
    static int CountTowersWithEffect(bool isPlayer, std::span<const int> effectPrefabIDs);
    static int GetTowerStarCount(int prefabID, bool isPlayer);
    /// Whether one more of this template may stand in the match.
    static bool CheckTowerCounterLimit(const UnitTower& prefab);

    // ---------------------------------------------------------------- buying and building
    enum class Purchase { Bought, Unaffordable, BoardFull, NotReady };
    /// A random card of the side's deck on a random free node, if it can pay.
    static Purchase BuyTower(bool isPlayer);
    /// In hammers.
    static int GetTowerPrice(bool isPlayer) { return pricePerPurchase * Read(isPlayer).spawnCounter; }
    /// Buys this card. The price rises even if nothing came of it. A guest pays, and his tower follows.
    static UnitTower* BuildNewTower(const UnitTower& prefab, bool isPlayer, int node, bool useRsc = true);

    /// Every tower comes to a board through this. None when it was refused, and on a guest.
    static UnitTower* BuildTower(TowerContract contract);
    /// The same without `OnPreProcessBuildTower`, for what a merge effect has settled.
    static UnitTower* BuildWithoutPreProcess(TowerContract contract);
    /// Builds a card drawn from the side's deck, and answers its template.
    static const UnitTower* BuildRandomTower(TowerContract contract);
    /// A gift. False when the board is full.
    static bool BuildRandomTowerOnRandomNode(int level, bool isPlayer);
    /// Puts a fresh tower of another template in this one's place, at its level.
    static UnitTower* ReplaceTower(UnitTower& tower, int prefabID);

    /// Enters an active tower into the lists, and onto the node that it names.
    static void AddTower(UnitTower& tower);
    /// Takes up a tower that a scene has placed: on the nearest node, or on a board of its own.
    static void PreBuildTower(UnitTower& tower);
    /// One more board, laid out like the sides'.
    static BuildPlatform& AddPlatform(const engine::SceneObject& original, const glm::vec3& position,
                                      const glm::quat& rotation);

    // ---------------------------------------------------------------- merging, moving, removing
    /// False when the two can't merge (`Merge::Test` says why), or a listener has stopped it.
    static bool MergeTower(UnitTower& dragged, UnitTower& target);
    static bool CanMoveTower(const UnitTower& tower, int node);
    static bool MoveTower(UnitTower& tower, int node);
    /// Ends a tower without its farewell, if this device decides that.
    static void RemoveTowerImmediate(UnitTower& tower);
    /// Takes a tower that is ending off its board, and tells the hub. Twice is nothing.
    static void RemoveTower(UnitTower& tower);
    static void DestroyAllTowers(bool isPlayer);
    /// What becomes of a tower, for testers who follow a match in the log.
    static void LogTower(const UnitTower& tower, std::string_view what);

    static bool CanAmmoRefill(const UnitTower& tower, const UnitTower& filler);
    static void RefillTowerAmmo(UnitTower& tower);
    static void PlayUpgradeTowerAnim(bool isPlayer, int prefabID);

    // ---------------------------------------------------------------- for those who change the rules
    inline static engine::Event<TowerContract&> OnPreProcessBuildTower;
    /// The effect has had its say, and nothing is built yet.
    inline static engine::Event<Merge&> ModifyMergeResult;

    /// What a special event or the tutorial sets for its match.
    struct Rules {
        std::function<bool(const UnitTower&)> mayMove; ///< None: no tower changes its node.
        std::function<bool(const UnitTower&)> mayDrag; ///< None: all of the player's.
        std::function<void(int& level, bool isPlayer)> checkMergeBonus;
        int highestMergeBonus = 0; ///< Levels that it can add.
        bool buildsByHand = false; ///< Players choose where a tower comes, and know which.
        /// The place in the player's deck of his next card; -1 leaves it to chance.
        std::function<int(bool isPurchase)> chooseCard;
        /// Testers name the place of the card that he buys: the first yields to `chooseCard`, the second doesn't.
        int PreSetBuildingOverride = -1, ForceBuildIndex = -1;
    };
    Rules rules;

    void OnStart() override { Init(); }
    void Describe(engine::Fields& f) override;

    /// Makes a tower on this device: the master's own, or the one that he has told the guest of.
    static UnitTower* OnTowerSpawned(const Sender& sender, int prefabID, bool sendersSide, int node, int level,
                                     bool showMergeEffect, bool playSpawnAnim, int buildNumber,
                                     const std::string& towerArgs);

private:
    friend class UnitTower;
    friend class FreeGround;
    static const Side& Read(bool isPlayer);
    /// Out of the lists and off its node, without notice. False when it was in none.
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
