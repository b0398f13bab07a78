#pragma once

#include "engine/scene/Component.h"
#include "game/social/community/Communities.h"

/// Part of the window for promo codes: buttons for Discord, Reddit and TikTok, if offered. Hidden if none is.
class CommunityPopup : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override { SetAvailableButtons(); }

private:
    void SetAvailableButtons();
    void Visit(Community community);

    engine::Ref<engine::SceneObject> buttons; ///< Each child is named after a community.
};
