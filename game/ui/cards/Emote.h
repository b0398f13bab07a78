#pragma once

#include "engine/scene/Component.h"
#include "game/cosmetics/CosmeticResources.h"

namespace engine {
class Image;
}

/// A speech bubble in which an emote moves as its mood has it, and which then goes. Where there is no bubble, the face
/// may be the still picture beside it.
class Emote : public engine::Component {
public:
    float emoteAnimLength = 2.2f; ///< Seconds of the match.
    float restSeconds = 0;        ///< Above 0, it stays, and plays again after a rest.
    engine::Event<> OnEmoteFinishedPlaying;

    /// From the beginning, also while another one plays.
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
