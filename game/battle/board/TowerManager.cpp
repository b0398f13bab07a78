/*
 * Keeps the decks and towers of both sides, and buys, builds, moves and removes towers. On the
 * master, a build passes through `BuildWithoutPreProcess`, which checks, charges and creates the
 * tower through `sharedTower`. Its handler `OnTowerSpawned` sets the tower up and registers it
 * with `AddTower`. A guest sends requests instead. A registered tower is in `activeTowers`, in its
 * side's list and on its node, and `AddTower` and `Forget` keep these three in step. Towers placed
 * in a scene enter through `PreBuildTower`. `Init` must have filled the decks and formatted the
 * boards before a tower is spawned.
 */
#include "game/battle/board/TowerManager.h"

#include "game/battle/board/BoardRequests.h"
#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/core/utilities/DebugExtension.h"
#include "game/core/utilities/NbRandom.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/state/PUNResourceTracker.h"
#include "game/opponents/recordings/CassetteRecorder.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<TowerManager> registeredTowerManager;

// `Create` leads to `OnTowerSpawned`, so its arguments must match that method's parameters after
// the sender, in the same order.
static const SharedKind<&TowerManager::OnTowerSpawned> sharedTower{"Tower"};

void TowerManager::LogTower(const UnitTower& tower, std::string_view what) {
    // Tested first to save the formatting when this kind of logging is off.
    if (!DebugExtension::IsLogging(DebugExtension::Gameplay)) return;
    DebugExtension::LogLevel(fmt::format("{} {}, node = {}, player : {}, level = {}", tower.unitName, what,
                                         tower.nodeID, tower.IsPlayer, tower.level),
                             DebugExtension::Gameplay);
}

void TowerManager::Init() {
    // Repeated calls return here, which matters because `OnTowerSpawned` calls this for each
    // tower.
    if (!Available() || Instance()->ready) return;
    for (const bool isPlayer : {true, false}) {
        for (const MatchCard& card : GameController::match.Side(isPlayer).deck)
            if (const UnitTower* prefab = Tower_DB::GetByPlayerInfoStaticID(card.id))
                AddBuildable(prefab->prefabID, isPlayer);
        Side& side = GetSide(isPlayer);
        // On the host's device, the player's side gets `hostPlatform`. On the guest's device, it
        // gets `guestPlatform`, so both devices give the same board to the same person.
        side.platform =
            isPlayer == GameController::IsPlayerHost() ? Instance()->hostPlatform : Instance()->guestPlatform;
        // Such a side keeps its deck, but `BuildWithoutPreProcess` builds nothing for it.
        if (!side.platform) continue;
        side.platform->object->tag = isPlayer ? "UserPlatform" : "AiPlatform";
        side.platform->Format(gridSize);
    }
    Instance()->ready = true;
}

const TowerManager::Side& TowerManager::Read(bool isPlayer) {
    // Lets callers read a side without a manager. It is static so that the returned reference
    // stays valid.
    static const Side empty;
    return Available() ? GetSide(isPlayer) : empty;
}

// ---------------------------------------------------------------- the sides

void TowerManager::AddBuildable(int prefabID, bool isPlayer, int replacedPrefabID, bool overrideLimit) {
    if (!Available()) return;
    const UnitTower* prefab = Tower_DB::GetPrefab(prefabID);
    if (prefab == nullptr) return engine::Log::Error("Unknown tower template: {}", prefabID);

    auto& deck = GetSide(isPlayer).deck;
    // A replacement keeps the card's position in the deck and isn't subject to the size limit or
    // the test for duplicates. If `replacedPrefabID` isn't in the deck, the card is added like a
    // new one.
    if (const auto replaced = std::ranges::find(deck, replacedPrefabID, &UnitTower::prefabID); replaced != deck.end()) {
        *replaced = prefab;
        // The event passes the index in the deck. Changes to the other side's deck raise no event.
        if (isPlayer) onReplaceBuildableE(static_cast<int>(replaced - deck.begin()), *prefab);
    } else if ((overrideLimit || deck.size() < deckSize) && !DeckHas(isPlayer, prefab->PlayerInfoStaticId)) {
        deck.push_back(prefab);
        if (isPlayer) onNewBuildableE(*prefab);
    }
}

bool TowerManager::DeckHas(bool isPlayer, int cardId) {
    return std::ranges::count(GetDeck(isPlayer), cardId, &UnitTower::PlayerInfoStaticId) > 0;
}

// Reads the cards of the match rather than the deck that `AddBuildable` changes, and returns 0 for
// a card that isn't found there.
int TowerManager::GetTowerCardLevel(bool isPlayer, int cardId) {
    const MatchCard* card = GameController::match.Side(isPlayer).FindCard(cardId);
    return card != nullptr ? card->level : 0;
}

static void IncrementComboTowerCountRPC(const Sender& sender, bool sendersSide) {
    // The flag is given from the sender's point of view, so it has to be converted to this
    // device's before use.
    const bool isPlayer = sender.Side(sendersSide);
    if (!TowerManager::Available()) return;
    // Raised before the event and the statistics, so both get the new count.
    const int count = ++TowerManager::GetSide(isPlayer).comboTowerMergeCount;
    TowerManager::ComboTowerMergeCountChanged(isPlayer, count);
    if (isPlayer && !GameController::IsTutorialGame()) CassetteRecorder::RecordAction("Increment Combo Tower");
    MergeGameStatTracker::StackerCount(isPlayer, count);
}
static const RemoteCall<&IncrementComboTowerCountRPC> incrementCombo{"IncrementComboTowerCountRPC", From::Master};

void TowerManager::IncrementComboTowerCount(bool isPlayer) { incrementCombo.ToAll(isPlayer); }

// ---------------------------------------------------------------- towers and nodes

std::span<UnitTower* const> TowerManager::GetActiveTowerList() {
    // A view of the live list. Building or removing a tower changes that list, so don't keep the
    // span across such a call.
    return Available() ? std::span(Instance()->activeTowers) : std::span<UnitTower*>();
}

// Nodes beside the boards come first and belong to neither side, so `isPlayer` doesn't matter for
// them.
const NodeTD* TowerManager::GetNode(bool isPlayer, int node) {
    if (const NodeTD* besideBoards = FreeGround::GetNode(node)) return besideBoards;
    const BuildPlatform* platform = GetPlatform(isPlayer);
    return platform != nullptr ? platform->GetNode(node) : nullptr;
}

UnitTower* TowerManager::GetTowerOnNode(bool isPlayer, int node) {
    const NodeTD* found = GetNode(isPlayer, node);
    return found != nullptr ? found->GetTower() : nullptr;
}

// Gives the origin for a node that doesn't exist, so callers that must tell the difference should
// use `GetNode`.
glm::vec3 TowerManager::GetNodePosition(bool isPlayer, int node) {
    const NodeTD* found = GetNode(isPlayer, node);
    return found != nullptr ? found->pos : glm::vec3(0);
}

// A side without a platform doesn't count as full. Nodes beside the boards aren't considered.
bool TowerManager::IsBoardFull(bool isPlayer) {
    const BuildPlatform* platform = GetPlatform(isPlayer);
    return platform != nullptr && platform->CountFreeNodes() == 0;
}

// Finds the matching node on a board that is seen from the opposite side. Outside co-op, both rows
// and columns are reversed: node 1 becomes 13. In co-op, the rows alone are reversed: node 1
// becomes 11. Applying it twice gives the original node. It holds for the nodes 0 to 14, not for
// ids beside the boards.
int TowerManager::NodeTranslator(int node) {
    constexpr int columns = 5, rows = 3;
    if (!GameControl::IsCoopMode()) return columns * rows - 1 - node;
    // In co-op, each board is the mirror image of the other.
    return (rows - 1 - node / columns) * columns + node % columns;
}

glm::quat TowerManager::Upright() {
    // The quaternion's first number is w, so this is no rotation at all.
    if (GameController::IsPlayerHost()) return {1, 0, 0, 0};
    return engine::Transform::FromAngles({0, 180, GameController::IsCoopGame() ? 180 : 0});
}

void TowerManager::GetTowersWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, bool isPlayer) {
    // The caller's list is emptied first, so it can be reused between searches.
    found.clear();
    for (UnitTower* tower : GetActiveTowerList(isPlayer)) {
        if (tower->mergeAttackPending || tower->IsDestroyed()) continue;
        // Measures to the tower's edge: with a radius of 1 and a range of 3, a tower 3.9 away is
        // found and one at exactly 4 isn't.
        if (glm::distance(pos, tower->GetPos()) < tower->unitRadius + range) found.push_back(tower);
    }
}

int TowerManager::CountTowers(bool isPlayer, int prefabID) {
    return static_cast<int>(std::ranges::count(GetActiveTowerList(isPlayer), prefabID, &UnitTower::prefabID));
}

int TowerManager::CountTowersWithEffect(bool isPlayer, std::span<const int> effectPrefabIDs) {
    // A tower with several of the effects counts once.
    return static_cast<int>(std::ranges::count_if(GetActiveTowerList(isPlayer), [&](const UnitTower* tower) {
        return std::ranges::any_of(effectPrefabIDs, [&](int id) { return tower->effects.IsEffectActive(id); });
    }));
}

int TowerManager::GetTowerStarCount(int prefabID, bool isPlayer) {
    int stars = 0;
    // Levels start at 0, so each tower has one star more than its level: towers of the levels 0
    // and 2 give 1 + 3 = 4.
    for (const UnitTower* tower : GetActiveTowerList(isPlayer))
        if (tower->prefabID == prefabID) stars += tower->level + 1;
    return stars;
}

bool TowerManager::CheckTowerCounterLimit(const UnitTower& prefab) {
    // A limit of 0 or less means no limit. Otherwise the towers of both sides count together, and
    // the result is true while there is room for one more.
    return prefab.limitInScene <= 0 ||
           CountTowers(true, prefab.prefabID) + CountTowers(false, prefab.prefabID) < prefab.limitInScene;
}

// ---------------------------------------------------------------- buying and building

const UnitTower* TowerManager::DrawCard(bool isPlayer, bool isPurchase) {
    const auto deck = GetDeck(isPlayer);
    if (deck.empty()) return nullptr;
    const int size = static_cast<int>(deck.size());
    const Rules& rules = Instance()->rules;
    // For a purchase by the player, `ForceBuildIndex` overrides everything, and
    // `PreSetBuildingOverride` applies if `chooseCard` makes no choice. Draws that aren't
    // purchases can only be steered by `chooseCard`. An index outside the deck falls through to a
    // random card.
    int chosen = isPlayer && rules.chooseCard ? rules.chooseCard(isPurchase) : -1;
    if (isPlayer && isPurchase && chosen < 0) chosen = rules.PreSetBuildingOverride;
    if (isPlayer && isPurchase && rules.ForceBuildIndex >= 0) chosen = rules.ForceBuildIndex;
    if (chosen >= 0 && chosen < size) return deck[chosen];
    if (!isPurchase && NbRandom::TestRequestsUse())
        return deck[NbRandom::Range(0, isPlayer ? size : std::min(size, deckSize))];
    // Cards that were added beyond `deckSize` can't come up in this draw.
    return deck[MatchRandom::Get().Range(0, std::min(size, deckSize))];
}

/// Pays for a guest's tower and asks the master to build it. Without `card`, the master chooses the card and the node.
static TowerManager::Purchase AskToBuy(bool isPlayer, const UnitTower* card = nullptr, int node = -1) {
    // Read once, so the amounts that are spent, counted and noted are the same.
    const int price = TowerManager::GetTowerPrice(isPlayer);
    if (!isPlayer || !RscManager::SpendRsc(price, isPlayer)) return TowerManager::Purchase::NotReady;
    ++TowerManager::GetSide(isPlayer).spawnCounter;
    MergeGameStatTracker::RscSpent(std::array{static_cast<float>(price)}, isPlayer);
    // The master builds the tower, so this device can't record it.
    CassetteRecorder::AbortRecording();
    if (card != nullptr) BoardRequests::AskToBuild(*card, node);
    else BoardRequests::AskToBuy();
    PUNResourceTracker::NoteRequest(price, true);
    return TowerManager::Purchase::Bought;
}

TowerManager::Purchase TowerManager::BuyTower(bool isPlayer) {
    // The tests run in this order, so a full board is reported even if the side couldn't pay
    // either.
    if (!ReadyForSpawn() || GetDeck(isPlayer).empty() || GameControl::IsGameOver()) return Purchase::NotReady;
    if (IsBoardFull(isPlayer)) return Purchase::BoardFull;
    // Check this before drawing a card, so that a tap that buys nothing doesn't change what the next tap buys.
    const bool canPay = std::ranges::any_of(GetDeck(isPlayer), [&](const UnitTower* card) {
        return RscManager::HasSufficientRsc(card->GetCost(isPlayer), isPlayer);
    });
    if (!canPay) return Purchase::Unaffordable;

    // Leaves before a card is drawn, because the master draws it for the guest.
    if (!RemoteCalls::IsMaster()) return AskToBuy(isPlayer);

    const UnitTower& card = *DrawCard(isPlayer, true);
    // The first test needed just one affordable card, and the drawn one may cost more.
    if (!RscManager::HasSufficientRsc(card.GetCost(isPlayer), isPlayer)) return Purchase::Unaffordable;
    BuildNewTower(card, isPlayer, -1);
    return Purchase::Bought;
}

// On a guest, nullptr doesn't mean failure: the request may be on its way, and the tower appears
// once the master has built it.
UnitTower* TowerManager::BuildNewTower(const UnitTower& prefab, bool isPlayer, int node, bool useRsc) {
    if (Available() && !RemoteCalls::IsMaster()) {
        AskToBuy(isPlayer, &prefab, node);
        return nullptr;
    }
    UnitTower* tower = BuildTower(
        {.prefab = &prefab, .isPlayer = isPlayer, .nodeId = node, .useRsc = useRsc, .playStandardMergeEffect = false});
    if (Available()) ++GetSide(isPlayer).spawnCounter;
    if (tower != nullptr && isPlayer) onBuildTowerE(*tower);
    return tower;
}

UnitTower* TowerManager::BuildTower(TowerContract contract) {
    if (contract.prefab == nullptr) return nullptr;
    // Runs before the cost, the level and the node are checked. `BuildWithoutPreProcess` is for
    // callers that must skip this step.
    OnPreProcessBuildTower(contract);
    return BuildWithoutPreProcess(std::move(contract));
}

/// Returns whether the contract's node isn't blocked, and is empty or occupied by a tower that is being replaced.
static bool HasRoom(const TowerContract& contract) {
    const NodeTD* node = TowerManager::GetNode(contract.isPlayer, contract.nodeId);
    if (node == nullptr || node->IsBlockedForTower()) return false;
    const auto& occupant = node->occupiedTower;
    // An empty node is accepted first, so an unset `oldTower` is never compared with an empty
    // occupant.
    return !occupant || occupant == contract.oldTower || occupant == contract.otherOldTower;
}

static void RecordBuild(const TowerContract& contract) {
    // A recording can only name nodes of the boards.
    if (FreeGround::IsNode(contract.nodeId)) return CassetteRecorder::AbortRecording();
    const auto text = CassetteRecorder::Text;
    CassetteRecorder::RecordAction(
        fmt::format("Building tower:playerinfostaticid={},node={},level={},useRsc={},showMergeEffect={},isUseAmo={},"
                    "remainingAmmo={},cooldown={}",
                    contract.CardId(), contract.nodeId, contract.level, text(contract.useRsc),
                    text(contract.playStandardMergeEffect), text(contract.remainingAmmo.has_value()),
                    contract.remainingAmmo.value_or(0), contract.cooldown));
}

// Makes all its checks before it spends anything, so a contract that is refused here costs
// nothing. Returns nullptr on a guest.
UnitTower* TowerManager::BuildWithoutPreProcess(TowerContract contract) {
    const bool isPlayer = contract.isPlayer;
    if (contract.prefab == nullptr || GetPlatform(isPlayer) == nullptr || !RemoteCalls::IsMaster()) return nullptr;
    const std::vector<float> cost = contract.useRsc ? contract.prefab->GetCost(isPlayer) : std::vector<float>();
    if (contract.useRsc && !RscManager::HasSufficientRsc(cost, isPlayer)) return nullptr;
    // Level 9 of a card whose highest level is 6 becomes 6. `OnTowerSpawned` refuses such a level,
    // so it has to be limited here.
    contract.level = std::clamp(contract.level, 0, contract.prefab->HighestLevel());

    // Without a free node the id stays -1, and `HasRoom` decides.
    if (contract.nodeId == -1)
        if (const NodeTD* free = GetPlatform(isPlayer)->GetRandomUnusedNode()) contract.nodeId = free->ID;
    if (!HasRoom(contract)) return nullptr;
    if (contract.useRsc) {
        RscManager::SpendRsc(cost, isPlayer);
        MergeGameStatTracker::RscSpent(cost, isPlayer);
    }
    // Comes after the level and the node are settled, so the recording names the real ones.
    if (isPlayer) RecordBuild(contract);

    // Drawn once here and sent along, so the tower has the same number on both devices.
    const int buildNumber = NbRandom::TestRequestsUse() ? NbRandom::Range(0, 100) : MatchRandom::Get().Range(0, 100);
    UnitTower* tower = sharedTower.Create(contract.prefab->prefabID, isPlayer, contract.nodeId, contract.level,
                                          contract.playStandardMergeEffect, contract.playSpawnAnim, buildNumber,
                                          contract.towerArgs.ToJson());
    RemoteCalls::SendUrgently();
    if (tower == nullptr) return nullptr;
    // These two aren't among the arguments of `Create`, so they are applied to the finished tower.
    // A cooldown of 0 or an unset amount keeps what the tower started with.
    if (contract.cooldown > 0) tower->cooldown = contract.cooldown;
    if (contract.remainingAmmo) tower->UpdateRemainingAmmo(*contract.remainingAmmo);
    return tower;
}

UnitTower* TowerManager::OnTowerSpawned(const Sender& sender, int prefabID, bool sendersSide, int node, int level,
                                        bool showMergeEffect, bool playSpawnAnim, int buildNumber,
                                        const std::string& towerArgs) {
    Init(); // the master's first tower may arrive before this device's match has begun
    const bool isPlayer = sender.Side(sendersSide);
    const UnitTower* prefab = Tower_DB::GetPrefab(prefabID);
    const NodeTD* place = GetNode(isPlayer, node);
    // Checked before anything is created, as the values may have come from the other device.
    if (prefab == nullptr || place == nullptr || level < 0 || level > prefab->HighestLevel()) return nullptr;

    // Stays inactive until its platform, node and inherited values are set, so that code which
    // runs on activation finds them in place.
    UnitTower& tower = prefab->InstantiateInactive(isPlayer, level, place->pos);
    if (FreeGround::IsNode(node)) CreatePlatformForTower(tower);
    else tower.buildPlatform = GetPlatform(isPlayer);
    tower.nodeID = node;
    tower.buildNumber = buildNumber;
    tower.copiedArgs = TowerArgs::FromJson(towerArgs);
    tower.animations.playSpawnAnim = playSpawnAnim;
    tower.object->SetActive(true);
    tower.ShowLevel(showMergeEffect);
    LogTower(tower, "spawned");

    AddTower(tower);
    // Comes after `AddTower`, so the number of towers includes this one.
    MergeGameStatTracker::TowerBuilt(isPlayer, level, tower.PlayerInfoStaticId,
                                     static_cast<int>(GetActiveTowerList(isPlayer).size()));
    // The events raised by `AddTower` may already have destroyed the tower, so the caller gets it
    // only if it survived.
    return tower.IsDestroyed() ? nullptr : &tower;
}

void TowerManager::AddTower(UnitTower& tower) {
    if (!Available()) return;
    // The counter only goes up, so ids aren't reused within a manager.
    tower.instanceID = Instance()->towerCounter++;
    Instance()->activeTowers.push_back(&tower);
    GetSide(tower.IsPlayer).towers.push_back(&tower);
    NodeTD* besideBoards = FreeGround::GetNode(tower.nodeID);
    if (besideBoards != nullptr) besideBoards->occupiedTower = &tower;
    // A tower beside the boards has a platform with a single cell, number 0. Its own node id has
    // no meaning there.
    if (tower.buildPlatform) tower.buildPlatform->BuildTower(besideBoards != nullptr ? 0 : tower.nodeID, tower);
    // Comes last, so listeners find the tower in the lists and on its node.
    onNewTowerE(tower);
}

// Registers a tower that stands in a scene. It joins the side whose board has a free node less
// than `gridSize` away and is moved onto that node.
void TowerManager::PreBuildTower(UnitTower& tower) {
    for (const bool isPlayer : {true, false}) {
        BuildPlatform* platform = GetPlatform(isPlayer);
        const NodeTD* node = platform != nullptr ? platform->GetNearestNode(tower.GetPos()) : nullptr;
        if (node == nullptr || node->IsOccupied() || glm::distance(node->pos, tower.GetPos()) >= gridSize) continue;
        tower.IsPlayer = isPlayer;
        tower.buildPlatform = platform;
        tower.nodeID = node->ID;
        tower.Transform().SetPosition(node->pos);
    }
    if (!tower.buildPlatform) {
        CreatePlatformForTower(tower);
        // The node must exist before `AddTower` looks it up, or the tower would be registered
        // without occupying one.
        tower.nodeID = FreeGround::AddNode(tower.GetPos());
    }
    AddTower(tower);
}

void TowerManager::CreatePlatformForTower(UnitTower& tower) {
    tower.buildPlatform = engine::SceneObject::Create("platform", tower.object)->AddComponent<BuildPlatform>();
    // As large as one grid cell, so the platform has room for this tower alone.
    tower.buildPlatform->size = glm::vec2(gridSize);
    tower.buildPlatform->Format(gridSize);
}

BuildPlatform& TowerManager::AddPlatform(const engine::SceneObject& original, const glm::vec3& position,
                                         const glm::quat& rotation) {
    engine::SceneObject& board = *engine::Instantiate(original, Instance()->object);
    // The board gets its final position and rotation before `Format` lays out its nodes.
    board.transform.SetPosition(position);
    board.transform.SetRotation(rotation);
    // `original` must have a `BuildPlatform`, as the result is used without a check.
    BuildPlatform& platform = *board.GetComponent<BuildPlatform>();
    platform.Format(gridSize);
    return platform;
}

// Returns the card that was drawn, which doesn't tell whether the tower was built. With an empty
// deck it returns nullptr and builds nothing.
const UnitTower* TowerManager::BuildRandomTower(TowerContract contract) {
    const UnitTower* drawn = contract.prefab = DrawCard(contract.isPlayer, false);
    BuildTower(std::move(contract));
    return drawn;
}

bool TowerManager::BuildRandomTowerOnRandomNode(int level, bool isPlayer) {
    const BuildPlatform* platform = GetPlatform(isPlayer);
    // Chosen here rather than by passing -1, because the visual effect needs the node too.
    const NodeTD* node = platform != nullptr ? platform->GetRandomUnusedNode() : nullptr;
    if (node == nullptr) return false;
    BoardVisuals::VisualEffect(VisualEffectId::BuilderNewTower, isPlayer, node->ID);
    BuildRandomTower({.isPlayer = isPlayer, .nodeId = node->ID, .level = level});
    return true;
}

UnitTower* TowerManager::ReplaceTower(UnitTower& tower, int prefabID) {
    TowerContract contract = TowerContract::FromTower(tower);
    contract.prefab = Tower_DB::GetPrefab(prefabID);
    // Tested before anything changes, so an unknown template or a call on a guest leaves the old
    // tower alone.
    if (contract.prefab == nullptr || !RemoteCalls::IsMaster()) return nullptr;
    // Held as a reference because removing the old tower raises events, and one of them might
    // destroy the successor. The result is then nullptr.
    const engine::Ref<UnitTower> successor = BuildTower(std::move(contract));
    RemoveTowerImmediate(tower);
    return successor.Get();
}

// ---------------------------------------------------------------- merging, moving, removing

bool TowerManager::MergeTower(UnitTower& dragged, UnitTower& target) {
    if (!Available() || !Merge::CanMergeTower(dragged, target)) return false;
    if (RemoteCalls::IsMaster()) return Merge(dragged, target).Run();
    BoardRequests::AskToMerge(dragged, target);
    // On a guest, true means that the merge was requested, not that it has happened.
    return true;
}

/// Returns whether the tower isn't merging, moving or being removed.
static bool IsAtHome(const UnitTower& tower) { return !tower.IsDestroyed() && !tower.isMerging && !tower.guestDeleted; }

// Nodes beside the boards follow the rules of `FreeGround` alone. Moves on a board also need
// `mayMove`, and while that isn't set, they are refused. The platform needs no test of its own,
// because a board node can't be found without one.
bool TowerManager::CanMoveTower(const UnitTower& tower, int node) {
    if (!IsAtHome(tower)) return false;
    if (FreeGround::IsNode(node)) return FreeGround::IsFree(node);
    const NodeTD* place = GetNode(tower.IsPlayer, node);
    return place != nullptr && Instance()->rules.mayMove && Instance()->rules.mayMove(tower) &&
           GetPlatform(tower.IsPlayer)->IsFree(*place);
}

bool TowerManager::MoveTower(UnitTower& tower, int node) {
    if (!CanMoveTower(tower, node)) return false;
    if (!RemoteCalls::IsMaster()) {
        BoardRequests::AskToMove(tower, node);
        return true;
    }
    // A move is a rebuild on another node. `Continuing` passes on the cooldown and the ammunition,
    // so moving doesn't refill or reset the tower.
    TowerContract contract = TowerContract::Continuing(tower);
    contract.nodeId = node;
    BuildTower(std::move(contract));
    RemoveTowerImmediate(tower);
    return true;
}

void TowerManager::RemoveTowerImmediate(UnitTower& tower) {
    if (!RemoteCalls::IsMaster()) return;
    // Takes the tower out of the lists and off its node before its object is destroyed, so that
    // neither still refers to it.
    RemoveTower(tower);
    engine::Destroy(tower.object);
}

// Returns false if the tower wasn't registered, which makes a second call harmless.
bool TowerManager::Forget(UnitTower& tower) {
    if (!Available() || std::erase(Instance()->activeTowers, &tower) == 0) return false;
    // Searches both sides, so it doesn't depend on the tower's `IsPlayer`.
    for (Side& side : Instance()->sides) std::erase(side.towers, &tower);
    if (tower.buildPlatform) tower.buildPlatform->RemoveTower(tower);
    NodeTD* besideBoards = FreeGround::GetNode(tower.nodeID);
    // A successor is built before the old tower is removed and may already stand here. Clearing
    // the node without this test would evict it.
    if (besideBoards != nullptr && besideBoards->GetTower() == &tower) besideBoards->occupiedTower = nullptr;
    return true;
}

void TowerManager::RemoveTower(UnitTower& tower) {
    // Limits the events and the recording to one removal for each tower.
    if (!Forget(tower)) return;
    LogTower(tower, "is removing");
    if (tower.IsPlayer) CassetteRecorder::RecordAction(fmt::format("Delete tower:{}", tower.nodeID));
    onRemoveTowerE(tower);
    // Raised for removals as well as for new towers, so listeners can't assume that the tower they
    // get is still standing.
    onNewTowerE(tower);
}

void TowerManager::DestroyAllTowers(bool isPlayer) {
    // Destroying a tower can change the side's list, so this works on a copy, starting with the
    // latest tower. References are used because destroying one tower may also destroy another that
    // is still in the copy.
    const std::vector<engine::Ref<UnitTower>> towers(Read(isPlayer).towers.rbegin(), Read(isPlayer).towers.rend());
    for (const auto& tower : towers)
        if (tower) tower->Destroyed(false);
}

// The filler must be the card that the tower's stats name, on the same side and on another node,
// and have at least one shot left unless it uses no ammunition. Whether the tower needs a refill
// is left to `RefillTowerAmmo`.
bool TowerManager::CanAmmoRefill(const UnitTower& tower, const UnitTower& filler) {
    const Stats& stats = tower.Level();
    return stats.useAmmo && stats.refillAmmo >= 0 && stats.refillAmmo == filler.prefabID &&
           tower.IsPlayer == filler.IsPlayer && tower.nodeID != filler.nodeID &&
           (filler.remainingAmmo >= 1 || !filler.Level().useAmmo);
}

void TowerManager::RefillTowerAmmo(UnitTower& tower) {
    // A full tower returns before anything is recorded. The filler's own ammunition isn't reduced
    // here.
    if (tower.remainingAmmo >= tower.Level().maxAmmo) return;
    if (tower.IsPlayer) CassetteRecorder::RecordAction(fmt::format("Refill:{}", tower.nodeID));
    tower.UpdateRemainingAmmo(tower.Level().maxAmmo);
}

void TowerManager::PlayUpgradeTowerAnim(bool isPlayer, int prefabID) {
    for (UnitTower* tower : GetActiveTowerList(isPlayer))
        if (tower->prefabID == prefabID) tower->animations.Play(UnitAnimation::PanelUpgrade);
}

void TowerManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("hostPlatform", hostPlatform)("guestPlatform", guestPlatform);
    f("freeFormMode", freeFormMode)("useRandomSproutWeightedArray", useRandomSproutWeightedArray);
}

} // namespace TDCore
