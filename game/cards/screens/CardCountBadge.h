#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

/// A number on a menu element, such as the tab of the collection. It hides at 0.
class CardCountBadge : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override { Show(Count()); }
    void OnEnable() override { Changes().Subscribe(this, &CardCountBadge::Show); }
    void OnDisable() override { Changes().Unsubscribe(this); }

protected:
    virtual int Count() const = 0;
    virtual engine::Event<int>& Changes() const = 0;

private:
    void Show(int count);
    engine::Ref<engine::SceneObject> badge;
};

/// Counts the cards that the player hasn't looked at yet.
class NewCardListener : public CardCountBadge {
    int Count() const override;
    engine::Event<int>& Changes() const override;
};

/// Counts the cards that can be upgraded.
class UpgradeListener : public CardCountBadge {
    int Count() const override;
    engine::Event<int>& Changes() const override;
};
