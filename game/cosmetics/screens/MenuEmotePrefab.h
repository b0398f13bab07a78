#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"

class Emote;
struct EmoteCosmetic;

/// An emote wherever the menu shows one: layout "cosmetics/EmoteTile". A tap plays it.
///
///     tile->Init(emoteId, {});
class MenuEmotePrefab : public engine::Component {
public:
    struct Look {
        bool showLocked = false;    ///< One that the player lacks is grey.
        bool showIsCurrent = false; ///< One that is in a slot has a check mark.
    };
    /// Without a record it is an empty slot. The callback takes the place of what a tap does.
    void Init(const EmoteCosmetic* record, const Look& newLook, std::function<void()> callback = {});
    /// Nothing for an unknown id.
    void Init(int emoteId, const Look& newLook, std::function<void()> callback = {});
    const EmoteCosmetic* GetEmote() const { return emote; }

    void OnClick();
    void ShowEmoteAnimation();
    void CancelEmoteAnimation();
    bool loopAnimation = false; ///< Once played, it plays again and again.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override { SetEmoteImage(); }
    void OnDisable() override;

private:
    void SetEmoteImage();
    void EmoteFinishedPlaying();
    bool IsGrey() const;

    const EmoteCosmetic* emote = nullptr;
    Look look;
    std::function<void()> okButtonCallback;
    engine::Tween emoteSequence;

    engine::Ref<engine::Image> staticEmoteImage;
    engine::Ref<engine::SceneObject> checkmark, lock, legendaryBorderContainer;
    engine::Ref<Emote> emoteInstance;
    engine::Picture emptyEmoteSprite;
};
