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

/// The card of an arena: what its matches give and cost, and how far the player has come in it. All its parts are
/// optional in the layout.
class ArenaPrefab : public engine::Component {
public:
    void SetArenaPrefabInfo(const ArenaInfo& arena);
    /// Starts a match if the player can pay the entry fee.
    void StartGame();
    /// Starts a match in this arena, with a bot if no other player is found.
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
