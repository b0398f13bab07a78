#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

namespace TDCore {

/// The scripts of one tower, in the order in which they were created. `Call` only reaches those that are enabled.
class TowerScripts {
public:
    /// Adds scripts for the tower's kind, merge effect and timed effect. Call this before the tower is activated.
    static void AttachByKind(UnitTower& tower);

    TowerSign sign;

    void Add(AbstractTowerScript& script) { all.emplace_back(&script); }

    /// Calls a hook of every enabled script. The hook may add scripts or destroy the tower.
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
    /// Returns the timer (in seconds) that the tower waits for: that of a script, or its attack cooldown.
    static float& ActiveCooldownParameter(UnitTower& tower);
    bool AllowsTransform() const;
    /// Returns the effect of the first script that has one, or nullptr.
    IMergeEffect* GetMergeEffect() const;

private:
    std::vector<engine::Ref<AbstractTowerScript>> all;
};

} // namespace TDCore
