#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Slider;
}

namespace TDCore {

class Unit;

/// Bars that follow units across the boards, each for as long as it has something to show.
class UIOverlayBars : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

protected:
    void Add(Unit& unit);
    /// Updates the unit's bar. Returns false if the unit no longer needs it.
    virtual bool Refresh(Unit& unit, engine::Slider& bar) const = 0;

private:
    struct Item {
        engine::Ref<engine::Slider> bar; ///< Available for another unit while inactive.
        engine::Ref<Unit> unit;
    };
    engine::Ref<engine::SceneObject> rootOverlayItem;
    glm::vec2 offset{0};
    std::vector<Item> overlayItemList;
};

/// Shows how far the work on a tower has progressed.
class UIOverlayConstruct : public UIOverlayBars {
public:
    void OnCreate() override;

private:
    bool Refresh(Unit& unit, engine::Slider& bar) const override;
};

/// Shows the hit points of a boss, and its shield if it has one.
class UIOverlayHP : public UIOverlayBars {
public:
    void AddUnit(Unit& unit);

private:
    bool Refresh(Unit& unit, engine::Slider& bar) const override;
};

} // namespace TDCore
