#pragma once

#include "engine/core/Event.h"
#include "engine/values/Color.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/TutorialStep.h"

#include <glm/vec3.hpp>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// The match's event hub. The parts of a match raise events here, such as `onNewWaveE(3)`, and any other part can
/// subscribe. The events outlive a match; a subscription ends with its owner.
namespace TDCore {

class Ability;
class Unit;
class UnitCreep;
class UnitTower;
struct Boss;

// ---------------------------------------------------------------- the match

/// Raised when both sides are there, and their decks and boards are set up.
inline engine::Event<> onMatchReadyE;
/// The first is raised when the other player surrenders, the second when a match can't be played and ends as a draw,
/// and the third when a match with a stranger is cancelled.
inline engine::Event<> onOpponentSurrenderedE, onOpponentNeverJoinedE, onOpponentUnusableE;
/// Raised when the match has ended, before its result is added to the player's record.
inline engine::Event<MatchResult> onGameOverE;
inline engine::Event<int /*life*/> onLifeChangedE, onAiLifeChangedE;
inline engine::Event<TutorialStep> onTutorialActionE;
/// Raised when this device has become the master.
inline engine::Event<> OnMasterClientSwitchedE;

// ---------------------------------------------------------------- resources

/// Raised with the current resources of a side: all amounts, hammers first.
/// `playEffect` says whether the change is worth an animation.
inline engine::Event<std::span<const int> /*rscList*/, bool /*playEffect*/> onRscChangedE, onAiRscChangedE;
inline engine::Event<int /*rsc*/> onAbilityRscChangedE, onPerkRscChangedE;
/// Raised for most of the hammers that the player's towers earn.
inline engine::Event<int /*rscGained*/> onRscGainedByRscTower;
/// Raised when a side has upgraded a kind of tower.
inline engine::Event<int /*newLevel*/, int /*prefabID*/, bool /*isPlayer*/> onTowerUpgradedE;

// ---------------------------------------------------------------- waves

/// Raised when the player may start the next wave.
inline engine::Event<> onEnableSpawnE;
/// Raised when a countdown to the next wave begins.
inline engine::Event<> onSpawnCountDownE;
/// Raised when a wave begins, or the guest learns which one runs. The first wave is 1 here, as players see it.
inline engine::Event<int /*waveNumber*/> onNewWaveE;
/// Raised shortly before the roll for the next boss, with the bosses that it can land on.
inline engine::Event<const std::vector<Boss>& /*bossList*/> onNextBossE;
/// Raised when the roll has ended, with the chosen boss.
inline engine::Event<int /*nextBossIndex*/, const Boss&> onCloseNextBossWindowE;
/// Raised when a creep has died, reached the end of its path or merged into a boss. For creeps on the player's side,
/// `onPlayerCreepKilledE` comes first.
inline engine::Event<UnitCreep&> onPlayerCreepKilledE, onCreepKilledE;

// ---------------------------------------------------------------- boards

/// Raised when a tower or a creep is set up.
inline engine::Event<Unit&> onNewUnitE;
/// Raised when a tower starts to be built, upgraded or sold.
inline engine::Event<UnitTower&> onTowerConstructingE;
/// Raised when the set of towers has changed: for a tower that was added, but also for one that was removed.
inline engine::Event<UnitTower&> onNewTowerE;
inline engine::Event<UnitTower&> onRemoveTowerE;
/// Raised on the master when its player has bought a tower.
inline engine::Event<UnitTower&> onBuildTowerE;
/// Raised before a merge. Subscribers can change both towers, or cancel the merge by clearing `target.isMerging`.
inline engine::Event<UnitTower& /*dragged*/, UnitTower& /*target*/> onPreprocessMergeE;
/// Raised for the dragged tower of a merge, and for the drawn one, if any. Don't count merges with it.
inline engine::Event<UnitTower&> onMergeTowerE;
/// Raised in most cases when a tower's level rises, and also when `MathEffect` lowers it.
inline engine::Event<UnitTower&, int /*nodeId*/> onLevelIncreaseE;

// Raised when the player's deck gets a new card or replaces one. The towers are templates, and aren't on any board.
inline engine::Event<const UnitTower&> onNewBuildableE;
inline engine::Event<int /*idx*/, const UnitTower&> onReplaceBuildableE;

inline engine::Event<UnitTower& /*dragged*/> onDragNDropEnterE;
inline engine::Event<> onDragNDropExitE;
inline engine::Event<bool /*isDragging*/, Unit&> onTowerDragStatusUpdateE;

// ---------------------------------------------------------------- abilities

inline engine::Event<const Ability&> onNewAbilityE, onActivateAbilityE;

// ---------------------------------------------------------------- messages for the player

inline engine::Event<const std::string& /*msg*/, bool /*longDuration*/> onPopupMessageE;

/// Raised to show text that floats up from a position, such as a damage number. The colour is optional.
inline engine::Event<const std::string& /*msg*/, const glm::vec3& /*pos*/, bool /*isCritical*/,
                     const std::optional<engine::Color>& /*textColour*/>
    onTextOverlayE;
/// Raises `onTextOverlayE`, unless the settings turn such texts off.
void TextOverlay(const std::string& msg, const glm::vec3& pos, bool isCritical = false,
                 const std::optional<engine::Color>& textColour = {});

} // namespace TDCore
