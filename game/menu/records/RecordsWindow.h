#pragma once

#include "engine/scene/Component.h"
#include "game/ui/badges/BadgeSource.h"

namespace engine {
class Image;
class Toggle;
} // namespace engine
class AvatarPrefab;
class LocalizedTMPro;
enum class RecordCategory;

/// Shows what the player has achieved, and the tabs in which they choose their avatar and emotes.
class RecordsWindow : public engine::Component {
public:
    /// Shows or hides the badge on the tab for avatars or emotes, and updates the one on the header's portrait.
    static void NotifyContainer(NotifyOption container, bool notify);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    struct ProfileWindowContainer {
        engine::Ref<engine::SceneObject> categoryContainer;
        engine::Ref<engine::Toggle> containerToggle;
        NotifyOption notifyOption = NotifyOption::None;
        void Describe(engine::Fields& f);
    };
    struct Season {
        engine::Ref<LocalizedTMPro> trophies, arena;
        engine::Ref<engine::Image> image;
        void Describe(engine::Fields& f);
        void Show(RecordCategory category) const;
    };
    void PopulateStatistics();
    void ShowPortrait(int trophies = 0);
    void SetToggleCallbacks();
    void TabToggleChanged(bool = true);

    engine::Ref<LocalizedTMPro> victoryCount, defeatCount, winRate, bestWave, favouriteTowerName, unlockedTowerCount;
    engine::Ref<engine::Image> favouriteTowerImage;
    engine::Ref<AvatarPrefab> portrait;
    Season lastSeason, bestSeason;
    std::vector<ProfileWindowContainer> profileWindowContainers;
};
