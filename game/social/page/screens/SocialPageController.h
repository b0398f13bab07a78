#pragma once

#include "engine/scene/Component.h"
#include "game/ui/badges/BadgeSource.h"

namespace engine {
class Toggle;
}

/// The Social page: a tab for each of its features, or without a server the advice to start one.
class SocialPageController : public engine::Component {
public:
    /// The game has no guilds yet, so only testers see their tab.
    static bool ShowsGuild() { return showsGuild; }
    static void ShowGuild(bool isShown);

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

    inline static bool showsGuild = false;

    std::vector<SocialPageContainer> socialPageContainers;
    int startingPage = 0;
    engine::Ref<engine::SceneObject> withServer, withoutServer, guildTab;
};
