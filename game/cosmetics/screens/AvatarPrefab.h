#pragma once

#include "engine/ui/Image.h"

namespace engine {
class Button;
class Label;
class Slider;
} // namespace engine
struct AvatarCosmetic;

/// Shows an avatar. Layout "cosmetics/AvatarTile":
///
///     tile->Init(friendsProfile.AvatarId, {.trophies = friendsProfile.Trophies});
class AvatarPrefab : public engine::Component {
public:
    struct Look {
        bool showLocked = false;    ///< If on, an avatar that the player lacks is grey.
        bool showIsCurrent = false; ///< If on, the player's current avatar has a check mark.
        bool interactable = false;  ///< If on, the avatar can be tapped.
        /// The trophies for the rank border. -1 uses the player's own or, if `isPlayer` is off, those of the other
        /// player in the match, if any.
        int trophies = -1;
    };
    void Init(const AvatarCosmetic* record, const Look& newLook);
    /// Shows the first avatar if this version doesn't know the id.
    void Init(int avatarId, const Look& newLook);
    void UpdateAvatar(int trophies);
    /// Selects the avatar or, if the player lacks it, tells them how to get it.
    void SelectAvatar();

    static engine::Picture GetRankBorderSprite(int arenaLevel);

    bool isPlayer = true;
    /// If on, the tile isn't updated when the player selects or unlocks an avatar. For other players' avatars.
    bool skipAvatarUpdate = false;
    bool UseRankBorder = false;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    const AvatarCosmetic* avatar = nullptr;
    Look look;

    engine::Ref<engine::Image> avatarImage, rankBorderImage;
    engine::Ref<engine::SceneObject> checkmark, lock, DefaultBorder;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Slider> goalProgress;
    engine::Ref<engine::Label> goalProgressText;
};
