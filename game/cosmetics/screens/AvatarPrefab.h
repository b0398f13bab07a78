#pragma once

#include "engine/ui/Image.h"

namespace engine {
class Button;
class Label;
class Slider;
} // namespace engine
struct AvatarCosmetic;

/// An avatar wherever one is shown: layout "cosmetics/AvatarTile", at any size from 100 units up.
///
///     tile->Init(friendsProfile.AvatarId, {.trophies = friendsProfile.Trophies});
class AvatarPrefab : public engine::Component {
public:
    struct Look {
        bool showLocked = false;    ///< One that the player lacks is grey, and shows how far he is.
        bool showIsCurrent = false; ///< His own has a check mark.
        bool interactable = false;  ///< A tap chooses it.
        int trophies = -1;          ///< For the rank border. -1: the player's, or without `isPlayer` his opponent's.
    };
    void Init(const AvatarCosmetic* record, const Look& newLook);
    /// An id that this version doesn't know shows the first avatar.
    void Init(int avatarId, const Look& newLook);
    void UpdateAvatar(int trophies);
    /// One that he lacks tells how to get it.
    void SelectAvatar();

    static engine::Picture GetRankBorderSprite(int arenaLevel);

    bool isPlayer = true;
    bool skipAvatarUpdate = false; ///< For somebody else's: the player's choice and trophies are nothing to it.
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
