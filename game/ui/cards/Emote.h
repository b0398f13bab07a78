#pragma once

#include "engine/scene/Component.h"
#include "game/cosmetics/CosmeticResources.h"

namespace engine {
class Image;
}

/// A speech bubble that plays an animated emote, and then disappears unless `restSeconds` is set. In a tile without a
/// bubble, `face` may be the tile's own picture.
class Emote : public engine::Component {
public:
    float emoteAnimLength = 2.2f; ///< Seconds of game time.
    float restSeconds = 0;        ///< If above 0, the emote stays and plays again after this many seconds.
    engine::Event<> OnEmoteFinishedPlaying;

    /// Plays the emote from its beginning, even if another one is playing.
    void ShowEmote(const EmoteCosmetic& emote, bool grey = false);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Bend(float swing) const;

    engine::Ref<engine::Image> face;
    EmoteType mood = EmoteType::Happy;
    float currentAnimLength = 0;
};
