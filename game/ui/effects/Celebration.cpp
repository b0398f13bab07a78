/*
 * Plays a burst of light and sparks in a single colour. Two overloads of Play choose the colour
 * and the number of sparks for the third, which hides everything and then starts two tweens:
 * bursting for scale and alpha, turning for the rays' rotation. Hide kills both, so a new
 * celebration doesn't compete with the last one.
 */
#include "game/ui/effects/Celebration.h"

#include "engine/core/Text.h"
#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "engine/world/ParticleSystem.h"
#include "game/cards/catalog/RarityInfo.h"

using engine::Ease;
using engine::Tween;

static const engine::Registered<Celebration> registeredCelebration;

void Celebration::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("lingers", lingers)("brightenSeconds", brightenSeconds)("rays", rays)("glow", glow)("ring", ring)("sparks",
                                                                                                        sparks);
}

engine::Color Celebration::ColorOf(const RarityInfo& rarity) {
    return engine::Look::ColorNamed(engine::text::Lower(rarity.word));
}

std::string Celebration::SoundOf(const RarityInfo& rarity) { return std::string("Card_") + rarity.word; }

void Celebration::Play() { Play(engine::Look::ColorNamed("accentLight"), 28); }

// A rarity whose Order() is 3 gets 28 + 14 * 3 = 70 sparks.
void Celebration::Play(const RarityInfo& rarity) {
    // The colour of common cards doesn't look like a celebration.
    if (rarity.type == CardType::Common) Play();
    else Play(Lerp(ColorOf(rarity), {}, 0.25f), 28 + 14 * rarity.Order());
}

void Celebration::Play(const engine::Color& color, int sparkCount) {
    const float bright = lingers ? 0.85f : 0.6f; // brighter light that soon fades would flicker
    // This also switches the sparks off; they come on again at the end, after their count and
    // colour are set.
    Hide();
    for (const auto& light : {rays, glow, ring}) {
        light->object->SetActive(true);
        light->color = color.WithAlpha(brightenSeconds > 0 ? 0.25f : bright);
        light->Transform().SetLocalScale(0.2f);
    }
    bursting = Tween::Start(this, ScaleTo(*rays->object, 1, 0.45f).With(Ease::OutBack))
                   .Join(ScaleTo(*glow->object, 1, 0.3f).With(Ease::OutCubic))
                   .Join(ScaleTo(*ring->object, 1, 0.55f).With(Ease::OutCubic))
                   .Join(AlphaTo(*ring, 0, 0.55f));
    // The ring is left out because it is already fading to 0.
    if (brightenSeconds > 0)
        for (const auto& light : {rays, glow})
            bursting.Join(AlphaTo(*light, bright, brightenSeconds).With(Ease::InQuad));
    // If brightenSeconds is 0, the burst takes 0.55 seconds, so this fade runs from 0.95 to 1.45,
    // just within the 1.5 seconds that the rays turn.
    if (!lingers) bursting.AppendInterval(0.4f).Append(AlphaTo(*rays, 0, 0.5f)).Join(AlphaTo(*glow, 0, 0.5f));

    rays->Transform().SetLocalAngles({0, 0, 0});
    turning = Tween::Start(this, TurnLocallyTo(*rays->object, {0, 0, -120}, lingers ? 6 : 1.5f).With(Ease::OutSine));

    sparks->bursts = {{.count = sparkCount}};
    sparks->startColor.Set(color, {});
    sparks->object->SetActive(true);
}

void Celebration::Hide() {
    bursting.Kill();
    turning.Kill();
    // OnDisable comes here too, and references that aren't set are skipped.
    for (const auto& light : {rays, glow, ring})
        if (light) light->object->SetActive(false);
    if (sparks) sparks->object->SetActive(false);
}
