/*
 * Sends visual effects from the master to all devices and raises the events there that draw them.
 * An effect at a node travels as side and node id, and each receiver looks up the position on its
 * own copy of the board. ShowAtNode then goes on to ShowAtPosition, so both kinds of effect pass
 * the same range check.
 */
#include "game/battle/board/BoardVisuals.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/core/NbGameManager.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {
namespace {

// Ids outside the enum's range are dropped. An effect added after FlowerEffect would not show
// until the upper bound is moved.
void ShowAtPosition(VisualEffectId id, const glm::vec3& position) {
    if (id >= VisualEffectId::BuilderNewTower && id <= VisualEffectId::FlowerEffect)
        BoardVisuals::onVisualEffectE(id, position);
}

void ShowAtNode(const Sender& sender, VisualEffectId id, bool sendersSide, int node) {
    const NodeTD* place = TowerManager::GetNode(sender.Side(sendersSide), node);
    if (place == nullptr) return;
    // Only effects on this device's own side are recorded. PortalEffect at node 7 gives "Visual
    // Effect:5,7".
    if (sender.Side(sendersSide))
        CassetteRecorder::RecordAction(fmt::format("Visual Effect:{},{}", static_cast<int>(id), node));
    ShowAtPosition(id, place->pos);
}

void ShowMerge(const Sender& sender, bool sendersSide, int node, int mergedCardId, int resultCardId) {
    const NodeTD* place = TowerManager::GetNode(sender.Side(sendersSide), node);
    // A negative mergeEffectsABC turns merge effects off; 0 leaves them on.
    if (place == nullptr || NbGameManager::settings.mergeEffectsABC < 0) return;
    if (Tower_DB::GetByPlayerInfoStaticID(mergedCardId) && Tower_DB::GetByPlayerInfoStaticID(resultCardId))
        BoardVisuals::onMergeVisualE(place->pos, mergedCardId, resultCardId);
}

const RemoteCall<&ShowAtNode> showAtNode{"VisualEffect", From::Master};
const RemoteCall<&ShowAtPosition> showAtPosition{"VisualEffectAt", From::Master};
const RemoteCall<&ShowMerge> showMerge{"MergeVisualEffect", From::Master};

} // namespace

void BoardVisuals::VisualEffect(VisualEffectId id, bool isPlayer, int node) { showAtNode.ToAll(id, isPlayer, node); }
void BoardVisuals::VisualEffect(VisualEffectId id, const glm::vec3& position) { showAtPosition.ToAll(id, position); }

void BoardVisuals::MergeVisualEffect(bool isPlayer, int node, int mergedCardId, int resultCardId) {
    showMerge.ToAll(isPlayer, node, mergedCardId, resultCardId);
}

} // namespace TDCore
