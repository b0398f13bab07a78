#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

/// Shows a number on a menu element, such as the collection's tab. Hidden if the number is 0.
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

/// Shows the number of new cards.
class NewCardListener : public CardCountBadge {
    int Count() const override;
    engine::Event<int>& Changes() const override;
};

/// Shows the number of cards that can be upgraded.
class UpgradeListener : public CardCountBadge {
    int Count() const override;
    engine::Event<int>& Changes() const override;
};
