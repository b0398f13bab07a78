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
    /// False when the unit needs its bar no longer.
    virtual bool Refresh(Unit& unit, engine::Slider& bar) const = 0;

private:
    struct Item {
        engine::Ref<engine::Slider> bar; ///< One that is switched off is free.
        engine::Ref<Unit> unit;
    };
    engine::Ref<engine::SceneObject> rootOverlayItem;
    glm::vec2 offset{0};
    std::vector<Item> overlayItemList;
};

/// Over a tower while it is built or sold.
class UIOverlayConstruct : public UIOverlayBars {
public:
    void OnCreate() override;

private:
    bool Refresh(Unit& unit, engine::Slider& bar) const override;
};

/// The hit points of a boss, and his shield if he has one.
class UIOverlayHP : public UIOverlayBars {
public:
    void AddUnit(Unit& unit);

private:
    bool Refresh(Unit& unit, engine::Slider& bar) const override;
};

} // namespace TDCore
