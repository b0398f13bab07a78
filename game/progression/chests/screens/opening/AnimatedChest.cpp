#include "game/progression/chests/screens/opening/AnimatedChest.h"

#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "engine/world/ParticleSystem.h"
#include "game/device/AudioManager.h"
#include "game/ui/effects/Celebration.h"

using engine::Ease;
using engine::RealSeconds;
using engine::Tween;

static const engine::Registered<AnimatedChest> registeredAnimatedChest;

namespace {

// Larger movements, or faster ones, would flicker enough to trigger a seizure.
constexpr glm::vec2 squashed{1.12f, 0.85f}, stretched{0.94f, 1.1f};

void PlayAgain(engine::ParticleSystem& particles) {
    particles.object->SetActive(true);
    particles.Stop();
    particles.Play();
}

} // namespace

void AnimatedChest::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("openPlace", openPlace)("openScale", openScale);
    f("picture", picture)("mouth", mouth)("celebration", celebration)("dust", dust)("coins", coins);
}

void AnimatedChest::SetChest(Chests::ChestType newType) {
    type = newType;
    picture->SetPicture(Chests::GetChestSprite(type));
}

engine::Routine AnimatedChest::Arrive() {
    constexpr float height = 1500, seconds = 0.32f;
    picture->object->SetActive(true);
    const glm::vec2 ground = picture->Rect().AnchoredPosition();
    picture->Rect().SetAnchoredPosition(ground + glm::vec2(0, height));
    picture->Transform().SetLocalScale({stretched, 1});
    moving = Tween::Start(this, AnchorTo(picture->Rect(), ground, seconds).With(Ease::InQuad));
    co_await RealSeconds(seconds);

    AudioManager::PlaySFX("Chest_BeforeChestIsOpened");
    PlayAgain(*dust);
    Spring(squashed);
    rocking = StartRoutine(RockForever());
}

engine::Routine AnimatedChest::RockForever() {
    engine::SceneObject& body = *picture->object;
    for (float lean = 4;; lean = -lean) {
        co_await RealSeconds(1.3);
        moving = Tween::Start(this, TurnLocallyTo(body, {0, 0, lean}, 0.16f))
                     .Append(TurnLocallyTo(body, {0, 0, 0}, 0.3f).With(Ease::OutBack));
    }
}

engine::Routine AnimatedChest::Pop() {
    const float seconds = popped ? 0.07f : 0.35f;
    rocking.Stop();
    moving.Complete();
    moving = Tween::Start(this, ScaleTo(*picture->object, {squashed, 1}, seconds));
    co_await RealSeconds(seconds);

    Spring(stretched);
    PlayAgain(*coins);
    if (std::exchange(popped, true)) co_return;
    Burst();
    co_await RealSeconds(0.5);
}

void AnimatedChest::Burst() {
    AudioManager::PlaySFX("Chest_Open");
    picture->SetPicture(Chests::GetOpenChestSprite(type));
    celebration->Play();
    Tween::Start(this)
        .AppendInterval(0.5f)
        .Append(AnchorTo(engine::RectTransform::Of(*object), openPlace, 0.3f).With(Ease::InOutCubic))
        .Join(ScaleTo(*object, openScale, 0.3f).With(Ease::InOutCubic));
}

/// Animates the chest from a stretched or squashed shape back to its normal one.
void AnimatedChest::Spring(glm::vec2 stretch) {
    moving.Complete();
    picture->Transform().SetLocalScale({stretch, 1});
    moving = Tween::Start(this, ScaleTo(*picture->object, 1, 0.3f).With(Ease::OutBack));
}
