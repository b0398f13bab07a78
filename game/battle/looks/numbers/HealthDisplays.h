#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

#include <vector>

namespace TDCore {

struct NumberBox;
class Unit;
class UnitCreep;

/// Gives every creep something that shows its hit points, and takes that back for the next one. The experiment
/// "healthBars" decides which of the two kinds works in a match.
class HealthDisplays : public engine::Component {
public:
    static constexpr int madeAhead = 20;
    engine::TemplateName prefab;

    /// 0: numbers, 2: bars on the creep's other side, else bars.
    static int Experiment();

    /// Whether hit points can be read there, or a boss stands there.
    virtual bool Covers(const NumberBox&) const { return false; }

    void OnStart() override;
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

protected:
    struct Display {
        engine::Ref<engine::SceneObject> look;
        engine::Ref<UnitCreep> owner;
        float shownHP = 0, maxHP = 0;
    };
    virtual bool IsChosen() const = 0;
    bool ShouldDisplay() const;
    /// It has come into its creep's look, which stands upright for this device's player.
    virtual void Place(const Display& display) const = 0;
    /// The hit points have changed.
    virtual void Show(const Display& display) const = 0;

    std::vector<Display> displays; ///< The oldest creep's first.

private:
    void Attach(Unit& unit);
    void Retire(const UnitCreep& creep);
    void TakeBack(const Display& display);

    std::vector<engine::Ref<engine::SceneObject>> idle;
};

} // namespace TDCore
