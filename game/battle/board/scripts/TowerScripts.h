#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

namespace TDCore {

/// The scripts of one tower, in the order of its template. Each call goes to all that are switched on.
class TowerScripts {
public:
    /// Gives a tower that isn't active yet the scripts that its kind and its way to merge bring along.
    static void AttachByKind(UnitTower& tower);

    TowerSign sign;

    void Add(AbstractTowerScript& script) { all.emplace_back(&script); }

    /// A hook may add scripts, or end the tower.
    template <class... Params, class... Args>
    void Call(void (AbstractTowerScript::*hook)(Params...), Args&&... args) const {
        for (std::size_t i = 0; i < all.size(); ++i)
            if (AbstractTowerScript* script = all[i].Get(); script != nullptr && script->IsActive())
                (script->*hook)(args...);
    }

    void Init() const { Call(&AbstractTowerScript::OnInit); }
    void Step() const { Call(&AbstractTowerScript::OnStep); }
    void Prefetch() const { engine::ObjectMemory::Prefetch(all.data()); }
    void Save(TowerArgs& args) const;
    void Restore(const TowerArgs& args) const { Call(&AbstractTowerScript::OnRestoreMigratedArgs, args); }
    void DragCreated(UnitTower& preview) const;
    /// The seconds until the tower next acts: attacks, harvests, or what its clock does. A replay may set them.
    static float& ActiveCooldownParameter(UnitTower& tower);
    bool AllowsTransform() const;
    /// That of the first script that has one.
    IMergeEffect* GetMergeEffect() const;

private:
    std::vector<engine::Ref<AbstractTowerScript>> all;
};

} // namespace TDCore
