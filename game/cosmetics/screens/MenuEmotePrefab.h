#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"

class Emote;
struct EmoteCosmetic;

/// Shows an emote in the menu, and plays it when tapped. Layout "cosmetics/EmoteTile":
///
///     tile->Init(emoteId, {});
class MenuEmotePrefab : public engine::Component {
public:
    struct Look {
        bool showLocked = false;    ///< If on, an emote that the player lacks is grey.
        bool showIsCurrent = false; ///< If on, an emote in one of the player's slots has a check mark.
    };
    /// Shows an empty slot if `record` is nullptr. If there is a `callback`, a tap only runs that.
    void Init(const EmoteCosmetic* record, const Look& newLook, std::function<void()> callback = {});
    /// Does nothing if the id is unknown.
    void Init(int emoteId, const Look& newLook, std::function<void()> callback = {});
    const EmoteCosmetic* GetEmote() const { return emote; }

    void OnClick();
    void ShowEmoteAnimation();
    void CancelEmoteAnimation();
    bool loopAnimation = false; ///< If on, the emote keeps playing once it has started.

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
