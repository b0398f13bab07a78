#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "engine/values/Color.h"

struct RarityInfo;
namespace engine {
class Image;
class ParticleSystem;
} // namespace engine

/// The game's standard celebration: a ring bursts, sparks fly, and rays turn behind the prize until they come to rest.
/// Put "rewards/Celebration" behind the prize, in the size that the rays should have.
class Celebration : public engine::Component {
public:
    bool lingers = true; ///< If off, rays and glow fade away instead of staying.
    /// If above 0, the light starts dim and takes this many seconds to brighten. Set this for prizes that quickly
    /// follow each other, whose flashes could otherwise trigger a seizure.
    float brightenSeconds = 0;

    // These functions don't play a sound.
    void Play(); ///< Plays in gold.
    /// Plays in the colour of the rarity, or in gold if it is common. Rarer prizes get more sparks.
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
