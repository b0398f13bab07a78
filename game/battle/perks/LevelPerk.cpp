/*
 * Connects a skill to the events of a match, so that derived skills only need to override hooks.
 * `OnEnable` subscribes each copy, and `Listen` wraps a hook in a filter that lets through only
 * events of the copy's own side. When a skill has acted, `onActedE` is raised either on this
 * device alone or, through a remote call, on both.
 */
#include "game/battle/perks/LevelPerk.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/board/scripts/kinds/SaiyanScript.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/CassetteController.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<LevelPerk> registeredLevelPerk;

void LevelPerk::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("towerStaticId", towerStaticId)("prefabID", prefabID)("StaticPerkId", StaticPerkId);
    f("perkName", perkName)("perkDescription", perkDescription)("perkIcon", perkIcon);
    f("unlockLevel", unlockLevel)("unlockSeason", unlockSeason);
}

// The key is built from the id: a `StaticPerkId` of 12 looks up "txtLevelPerk12Name". The field
// `perkName` isn't used for it.
std::string LevelPerk::PerkName() const {
    return LocalizationManager::GetTextWithTag(fmt::format("txtLevelPerk{}Name", StaticPerkId), {},
                                               XMLDatabase::PlayerInfoStatic);
}

std::string LevelPerk::PerkDescription() const {
    return LocalizationManager::GetTextWithTag(fmt::format("txtLevelPerk{}Desc", StaticPerkId), {},
                                               XMLDatabase::PlayerInfoStatic);
}

// Takes a number from the generator even if `chance` is 0, so adding or leaving out a call shifts
// the results of later rolls on the same generator.
bool LevelPerk::Roll(float chance, bool isPlayer) {
    return CassetteController::GetRandom(isPlayer, SpawnManager::IsBossWave()).NextDouble() <= chance;
}

bool LevelPerk::IsOfCard(const UnitTower& tower) const { return tower.PlayerInfoStaticId == towerStaticId; }

// ---------------------------------------------------------------- hooks

static bool SideOf(const Unit& unit) { return unit.IsPlayer; }
static bool SideOf(const Merge& merge) { return merge.isPlayer; }
static bool SideOf(const TowerContract& contract) { return contract.isPlayer; }
static bool SideOf(const SaiyanScript& script) { return script.GetTower()->IsPlayer; }

// `SideOf` has an overload for each type that comes first in these events. Listening to an event
// with another first argument needs a new overload.
template <class First, class... Rest>
void LevelPerk::Listen(engine::Event<First, Rest...>& event, void (LevelPerk::*hook)(First, Rest...)) {
    // Enabling a skill again must not make its hook run twice for each event.
    event.Unsubscribe(this);
    event.Subscribe(this, [this, hook](First first, Rest... rest) {
        // Both conditions are read when the event is raised. An inactive skill stays subscribed
        // but doesn't react, and `IsPlayer` may be set after `OnEnable`.
        if (IsActive() && SideOf(first) == IsPlayer) (this->*hook)(first, rest...);
    });
}

void LevelPerk::OnEnable() {
    Listen(UnitCreep::OnUnitSpawn, &LevelPerk::OnCreepSpawned);
    Listen(UnitCreep::OnUnitDespawn, &LevelPerk::OnCreepKilled);
    Listen(onNewTowerE, &LevelPerk::OnTowersChanged);
    Listen(onRemoveTowerE, &LevelPerk::OnTowerDestroyed);
    Listen(TowerManager::ModifyMergeResult, &LevelPerk::ModifyMergeResult);
    Listen(Merge::onSettledE, &LevelPerk::OnMergeSettled);
    Listen(TowerManager::OnPreProcessBuildTower, &LevelPerk::OnPreProcessBuildTower);
    Listen(onDragNDropEnterE, &LevelPerk::OnTowerDrag);
    Listen(onPreprocessMergeE, &LevelPerk::OnPreprocessMerge);
    Listen(SaiyanScript::onSaiyanPhaseChangeE, &LevelPerk::OnSaiyanPhaseChange);
    // This hook receives no argument from which `Listen` could tell the side, so it is subscribed
    // without the filter. Overrides have to expect calls for drags that don't concern them.
    onDragNDropExitE.Unsubscribe(this);
    onDragNDropExitE.Subscribe(this, &LevelPerk::OnTowerDragFinished);
}

void LevelPerk::OnTowersChanged(UnitTower& tower) {
    // Ignores towers that aren't the ones registered on their node, so `OnTowerBuilt` can rely on
    // finding its tower there.
    if (TowerManager::GetTowerOnNode(IsPlayer, tower.nodeID) == &tower) OnTowerBuilt(tower);
}

// ---------------------------------------------------------------- signs

void LevelPerk::ShowSign(const UnitTower& tower) const { onActedE(*this, tower.IsPlayer, tower.GetPos()); }

static void OnSkillActed(const Sender& sender, int cardId, bool sendersSide, int node) {
    // The flag is meant from the sender's point of view, and `Side` translates it for this device.
    // All that follows uses the translated side.
    const bool isPlayer = sender.Side(sendersSide);
    if (const LevelPerk* skill = LevelPerk_DB::GetSelectedPerk(cardId, isPlayer))
        LevelPerk::onActedE(*skill, isPlayer, TowerManager::GetNodePosition(isPlayer, node));
}
static const RemoteCall<&OnSkillActed> skillActed{"SkillActed", From::Master};

// Sends the card's id and the node instead of the skill and a position, since each device looks up
// its own copy and its own coordinates.
void LevelPerk::ShowSignOnBoth(bool isPlayer, int node) const { skillActed.ToAll(towerStaticId, isPlayer, node); }

} // namespace TDCore
