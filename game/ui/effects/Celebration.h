#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

struct RarityInfo;
namespace engine {
class Image;
class ParticleSystem;
} // namespace engine

/// How the game cheers, wherever something is won: a ring bursts, sparks fly, and rays turn behind the prize until they
/// come to rest. Put "rewards/Celebration" behind the prize, as large as the rays should be.
class Celebration : public engine::Component {
public:
    bool lingers = true; ///< Off, rays and glow fade away instead of staying.

    // Whoever calls plays the sound.
    void Play(); ///< In gold.
    /// In the colour of a rarity. The rarer, the more sparks.
    void Play(const RarityInfo& rarity);
    void Play(const engine::Color& color, int sparkCount);
    void Hide();

    static engine::Color ColorOf(const RarityInfo& rarity);
    static std::string SoundOf(const RarityInfo& rarity);

    void Describe(engine::Fields& f) override;
    void OnDisable() override { Hide(); }

private:
    engine::Ref<engine::Image> rays, glow, ring;
    engine::Ref<engine::ParticleSystem> sparks;
    engine::Tween bursting, turning;
};
