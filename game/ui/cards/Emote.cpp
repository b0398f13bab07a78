/*
 * Animates a picture by tilting and stretching it along a sine wave, whose speed and strength come
 * from the row for the current mood. `ShowEmote` restarts the clock, and `OnUpdate` advances it
 * until the emote hides itself or, with a rest, starts over.
 */
#include "game/ui/cards/Emote.h"

#include "engine/ui/Image.h"

#include <numbers>

namespace {

const engine::Registered<Emote> registeredEmote;

struct Sway {
    float perSecond, degrees, squash;
};
/// The movements in the order of `EmoteType`: pondering, trembling, sobbing, bouncing, swaggering, recoiling, waving.
constexpr std::array<Sway, 7> sways{
    {{0.6f, 9, 0}, {7, 4, 0.03f}, {2.5f, 0, 0.05f}, {3, 3, 0.1f}, {1.2f, 13, 0.02f}, {5, 0, 0.08f}, {2, 10, 0.03f}}};

const Sway& SwayOf(EmoteType mood) { return sways.at(static_cast<std::size_t>(mood)); }

} // namespace

void Emote::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("face", face)("emoteAnimLength", emoteAnimLength)("restSeconds", restSeconds);
}

void Emote::ShowEmote(const EmoteCosmetic& emote, bool grey) {
    face->SetPicture(emote.picture);
    face->greyscale = grey;
    mood = emote.emoteType;
    currentAnimLength = 0;
    object->SetActive(false); // so that it pops up again
    object->SetActive(true);
}

void Emote::OnUpdate() {
    currentAnimLength += engine::Time::Delta();
    if (currentAnimLength < emoteAnimLength)
        return Bend(std::sin(currentAnimLength * SwayOf(mood).perSecond * 2 * std::numbers::pi_v<float>));
    if (restSeconds > 0) {
        // With 2.2 seconds of animation and a rest of 3, the face stays upright until 5.2 seconds
        // have passed.
        if (currentAnimLength > emoteAnimLength + restSeconds) currentAnimLength = 0;
        return Bend(0);
    }
    // Hides the object before raising the event, so that a listener can show the next emote
    // without it being hidden again.
    object->SetActive(false);
    OnEmoteFinishedPlaying();
}

void Emote::OnDisable() {
    if (face) Bend(0);
}

void Emote::Bend(float swing) const {
    const Sway& sway = SwayOf(mood);
    face->Transform().SetLocalRotation(engine::Transform::FromAngles({0, 0, sway.degrees * swing}));
    // Height grows as width shrinks: a squash of 0.1 at full swing gives 0.9 by 1.1.
    face->Transform().SetLocalScale({1 - sway.squash * swing, 1 + sway.squash * swing, 1});
}
