#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/MatchDescription.h"

namespace engine {
class Graphic;
class Image;
class Label;
class Slider;
} // namespace engine

class ArenaConditionsContainer;

/// The card of an arena: what its matches give and take, and how far the player has come in it. It shows whichever of
/// its parts the layout has.
class ArenaPrefab : public engine::Component {
public:
    void SetArenaPrefabInfo(const ArenaInfo& arena);
    /// If the player can pay the entry.
    void StartGame();
    /// Looks for another player in that arena. If none comes, a bot takes his place.
    static void StartGameWithArenaInfo(ArenaInfo arena, MatchType type);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateInfo();

    std::optional<ArenaInfo> arenaInfo;
    engine::Ref<engine::Label> nameText, displayNameText, numberText, trophyWinText, trophyLoseText, entryFeeText;
    engine::Ref<engine::Label> trophyMinText, trophyProgressText, leftToUnlockText;
    engine::Ref<engine::SceneObject> lockedMarker, openContent;
    engine::Ref<engine::Slider> progressBar;
    engine::Ref<engine::Image> picture, rankIcon;
    engine::Ref<ArenaConditionsContainer> arenaContainer;
    std::vector<engine::Ref<engine::Graphic>> mainColorComponents, accentColorComponents;
};
