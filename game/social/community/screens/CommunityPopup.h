#pragma once

#include "engine/scene/Component.h"
#include "game/social/community/Communities.h"

/// Shows a button for each community that is offered. Hidden if there are none. Part of the window for promo codes.
class CommunityPopup : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override { SetAvailableButtons(); }

private:
    void SetAvailableButtons();
    void Visit(Community community);

    engine::Ref<engine::SceneObject> buttons; ///< Each child is named after a community.
};
