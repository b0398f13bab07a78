#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

#include <vector>

namespace TDCore {

struct NumberBox;
class Unit;
class UnitCreep;

/// Gives every creep a display of its hit points, and reuses it for later creeps. The experiment "healthBars" decides
/// whether a match shows numbers or bars.
class HealthDisplays : public engine::Component {
public:
    static constexpr int madeAhead = 20;
    engine::TemplateName prefab;

    /// Returns 0 for numbers, 2 for bars on the other side of the creep, and any other value for normal bars.
    static int Experiment();

    /// Returns whether the box would cover shown hit points or a boss.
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
    /// Called when the display has become a child of its creep's figure, which is upright for this device's player.
    virtual void Place(const Display& display) const = 0;
    /// Called for a new display, and when its creep's hit points have changed.
    virtual void Show(const Display& display) const = 0;

    std::vector<Display> displays; ///< The oldest creep's display comes first.

private:
    void Attach(Unit& unit);
    void Retire(const UnitCreep& creep);
    void TakeBack(const Display& display);

    std::vector<engine::Ref<engine::SceneObject>> idle;
};

} // namespace TDCore
