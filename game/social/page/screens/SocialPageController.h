#pragma once

#include "engine/scene/Component.h"
#include "game/ui/badges/BadgeSource.h"

namespace engine {
class Toggle;
}

/// The Social page: a tab for each of its features, or instructions for starting a server if there is none.
class SocialPageController : public engine::Component {
public:
    /// Returns whether the guild tab is shown. There are no guilds yet, so only testers can see it.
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
