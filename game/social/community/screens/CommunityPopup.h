#pragma once

#include "engine/scene/Component.h"
#include "game/social/community/Communities.h"

/// A button for each community, in the window of promo codes. It hides itself while there is none.
class CommunityPopup : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override { SetAvailableButtons(); }

private:
    void SetAvailableButtons();
    void Visit(Community community);

    engine::Ref<engine::SceneObject> buttons; ///< Its children are named as the communities are.
};
