#pragma once

#include "engine/values/Color.h"
#include "engine/core/Event.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/TutorialStep.h"

#include <glm/vec3.hpp>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// The match's events. Every part of a match says here what happened, `onNewWaveE(3)`, and whoever shows or counts it
/// listens. The events outlive a match; a subscription ends with its owner.
namespace TDCore {

class Ability;
class Unit;
class UnitCreep;
class UnitTower;
struct Boss;

// ---------------------------------------------------------------- the match

/// Both sides are there, and decks, boards and waves are set up. The intro follows.
inline engine::Event<> onMatchReadyE;
/// Why the match is about to end.
inline engine::Event<> onOpponentSurrenderedE, onOpponentNeverJoinedE, onOpponentUnusableE;
/// The match is over.
inline engine::Event<MatchResult> onGameOverE;
inline engine::Event<int /*life*/> onLifeChangedE, onAiLifeChangedE;
inline engine::Event<TutorialStep> onTutorialActionE;
/// The other device has become the one that runs the match, or this one.
inline engine::Event<> OnMasterClientSwitchedE;

// ---------------------------------------------------------------- what the sides own

/// What the player and the opponent hold of each resource, hammers first. With `playEffect` the change is worth
/// showing.
inline engine::Event<std::span<const int> /*rscList*/, bool /*playEffect*/> onRscChangedE, onAiRscChangedE;
inline engine::Event<int /*rsc*/> onAbilityRscChangedE, onPerkRscChangedE;
/// A tower of the player has made hammers.
inline engine::Event<int /*rscGained*/> onRscGainedByRscTower;
/// A side has bought an upgrade for all towers of a kind.
inline engine::Event<int /*newLevel*/, int /*prefabID*/, bool /*isPlayer*/> onTowerUpgradedE;

// ---------------------------------------------------------------- waves

/// The spawner is ready.
inline engine::Event<> onEnableSpawnE;
/// The countdown to the first creep has begun.
inline engine::Event<> onSpawnCountDownE;
/// A wave has begun, or the guest has learned which one runs. They count from 1 here, as the player reads them.
inline engine::Event<int /*waveNumber*/> onNewWaveE;
/// The roll for the next boss begins, among these.
inline engine::Event<const std::vector<Boss>& /*bossList*/> onNextBossE;
/// The roll has ended on this one.
inline engine::Event<int /*nextBossIndex*/, const Boss&> onCloseNextBossWindowE;
/// A creep has left play, killed or at the end of its road. One of the player's side is told first, then any.
inline engine::Event<UnitCreep&> onPlayerCreepKilledE, onCreepKilledE;

// ---------------------------------------------------------------- boards

/// A tower or a creep is ready to fight.
inline engine::Event<Unit&> onNewUnitE;
/// A tower's building or sale has begun.
inline engine::Event<UnitTower&> onTowerConstructingE;
/// The set of towers has changed: this one was added, and it is raised as well for one that was removed.
inline engine::Event<UnitTower&> onNewTowerE;
inline engine::Event<UnitTower&> onRemoveTowerE;
/// The player has bought this tower.
inline engine::Event<UnitTower&> onBuildTowerE;
/// A merge is about to be carried out; listeners may still adjust both towers.
inline engine::Event<UnitTower& /*dragged*/, UnitTower& /*target*/> onPreprocessMergeE;
/// Once for the tower that a merge has drawn, if any, and once for the dragged one: no way to count merges.
inline engine::Event<UnitTower&> onMergeTowerE;
/// The tower on a node has risen in level, by whatever means.
inline engine::Event<UnitTower&, int /*nodeId*/> onLevelIncreaseE;

// The player's deck. These towers are templates and stand on no board.
inline engine::Event<const UnitTower&> onNewBuildableE;
inline engine::Event<int /*idx*/, const UnitTower&> onReplaceBuildableE;

inline engine::Event<UnitTower& /*dragged*/> onDragNDropEnterE;
inline engine::Event<> onDragNDropExitE;
inline engine::Event<bool /*isDragging*/, Unit&> onTowerDragStatusUpdateE;

// ---------------------------------------------------------------- abilities

inline engine::Event<const Ability&> onNewAbilityE, onActivateAbilityE;

// ---------------------------------------------------------------- words for the player

inline engine::Event<const std::string& /*msg*/, bool /*longDuration*/> onPopupMessageE;

/// A text that floats up from a place, such as a damage number. No colour: the default one.
inline engine::Event<const std::string& /*msg*/, const glm::vec3& /*pos*/, bool /*isCritical*/,
                     const std::optional<engine::Color>& /*textColour*/>
    onTextOverlayE;
/// Raises the event, unless the settings switch such texts off.
void TextOverlay(const std::string& msg, const glm::vec3& pos, bool isCritical = false,
                 const std::optional<engine::Color>& textColour = {});

} // namespace TDCore
