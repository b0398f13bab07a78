#pragma once

#include "engine/scene/Component.h"
#include "game/ui/badges/BadgeSource.h"

namespace engine {
class Toggle;
}

/// The Social page: a tab for each of its features, or without a server the advice to start one.
class SocialPageController : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnDestroy() override;

private:
    struct SocialPageContainer {
        engine::Ref<engine::SceneObject> categoryContainer;
        engine::Ref<engine::Toggle> containerToggle;
        NotifyOption notifyOption = NotifyOption::None;
        void Describe(engine::Fields& f);
    };
    void TabToggleChanged();

    std::vector<SocialPageContainer> socialPageContainers;
    int startingPage = 0;
    engine::Ref<engine::SceneObject> withServer, withoutServer;
};
