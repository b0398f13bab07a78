#include "game/battle/board/scripts/AbstractTowerScript.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/scripts/Neighbours.h"
#include "game/battle/board/scripts/TowerBuffs.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/opponents/recordings/CassetteRecorder.h"

#include <algorithm>

namespace TDCore {

void AbstractTowerScript::OnCreate() {
    tower = object->GetComponentInParent<UnitTower>();
    if (tower == nullptr || tower->isPreview) return SetEnabled(false);
    tower->scripts.Add(*this);
    OnAwake();
}

void AbstractTowerScript::OnEnable() {
    if (tower != nullptr && !tower->isPreview) OnEnabled();
}

void AbstractTowerScript::OnDisable() {
    if (tower == nullptr || tower->isPreview) return;
    StopRoutines();
    OnDisabled();
}

void AbstractTowerScript::OnDestroy() { OnDestroyed(); }

// ---------------------------------------------------------------- giving effects

void AbstractTowerScript::Buff(UnitTower& receiver, const EffectPtr& effect, int copies) {
    for (int i = 0; i < copies; ++i)
        receiver.effects.ApplyEffect(effect, {std::numeric_limits<float>::infinity(), TowerBuffs::giver});
}

void AbstractTowerScript::Support(const EffectList& effects) {
    Sign().links = 0;
    for (UnitTower* neighbour : Neighbours::GetSupportedTowers(*tower)) {
        for (const EffectPtr& effect : effects) {
            const auto& kinds = effect->validTowerTypes;
            if (!kinds.empty() && std::ranges::find(kinds, neighbour->towerType) == kinds.end()) continue;
            Buff(*neighbour, effect);
            ShowLinkTo(*neighbour);
        }
    }
}

// ---------------------------------------------------------------- effects and stats

EffectPtr AbstractTowerScript::OwnEffect() const {
    const EffectList& effects = tower->GetEffectOnHit();
    if (effects.empty())
        throw std::runtime_error(fmt::format("{} has no on-hit effect, but its script needs one", tower->unitName));
    return effects.front();
}

EffectPtr AbstractTowerScript::SwitchEffect(std::size_t index) const {
    return PerkedEffect(tower->Level().switchOnHitIDList.at(index));
}

EffectPtr AbstractTowerScript::PerkedEffect(int effectID) const {
    const EffectPtr record = Effect_DB::GetPrefab(effectID);
    if (!record) throw std::runtime_error(fmt::format("Unknown effect: {}", effectID));
    const auto effect = record->ModifyWithPerk(tower->IsPlayer);
    effect->SetType(tower->level, *tower);
    return effect;
}

float AbstractTowerScript::CustomStat() const { return tower->Get(&Stats::customStat); }

int AbstractTowerScript::CountOwnKind() const { return TowerManager::CountTowers(tower->IsPlayer, tower->prefabID); }

std::vector<float> AbstractTowerScript::Phases() const { return tower->GetSaiyanCooldowns(); }

const LevelPerk* AbstractTowerScript::SelectedPerk() const {
    return LevelPerk_DB::GetSelectedPerk(tower->PlayerInfoStaticId, tower->IsPlayer);
}

bool AbstractTowerScript::IsWorking() const { return !tower->InConstruction() && !tower->IsStunned(); }

// ---------------------------------------------------------------- signs and recordings

void AbstractTowerScript::RecordTimeTrigger() const {
    if (tower->IsPlayer) CassetteRecorder::RecordAction(fmt::format("Time triggered:{}", tower->nodeID));
}

void AbstractTowerScript::SetSkillActs(bool acts) {
    if (std::exchange(skillActs, acts) || !acts) return;
    if (const LevelPerk* skill = SelectedPerk()) skill->ShowSign(*tower);
}

TowerSign& AbstractTowerScript::Sign() const { return tower->scripts.sign; }

void AbstractTowerScript::SetLit(bool lit) {
    tower->showUniqueShootObject = lit;
    Sign().state = lit ? TowerSign::State::Lit : TowerSign::State::Plain;
}

void AbstractTowerScript::ShowLinkTo(const UnitTower& neighbour) { ShowLinkTo(neighbour.nodeID); }

void AbstractTowerScript::ShowLinkTo(int neighbouringNode) {
    if (!tower->buildPlatform) return;
    for (const auto direction : BuildPlatform::directions) {
        const NodeTD* node = tower->buildPlatform->GetNeighbour(tower->nodeID, direction);
        if (node != nullptr && node->ID == neighbouringNode) Sign().links |= 1u << static_cast<int>(direction);
    }
}

} // namespace TDCore
