#pragma once

#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"
#include "engine/values/ValueRange.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/BoundEvent.h"
#include "engine/world/Drawable.h"

#include <span>
#include <vector>

namespace engine {

/// Many small pictures that are born, fly and fade. They fly in the object's x-y plane, like a sprite lies, and always
/// face the camera. Systems below this one's object belong to it: they play, stop and are cleared with it.
class ParticleSystem : public Drawable {
public:
    // Birth.
    float duration = 1; ///< Seconds that it emits; then it ends, or begins again.
    bool looping = false;
    bool playOnEnable = true;
    float startDelay = 0;
    float rate = 0; ///< Particles a second.
    struct Burst {
        float time = 0;
        int count = 10;
        void Describe(Fields& f) { f("time", time)("count", count); }
    };
    std::vector<Burst> bursts;
    bool emission = true; ///< Off, it plays on without new particles.
    int most = 500;       ///< Particles at a time.
    enum class Shape { Point, Disc, Ring, Box };
    Shape shape = Shape::Point;
    glm::vec2 shapeSize{1, 1}; ///< In units. From a disc or ring they fly away from its middle.
    float heading = 90;        ///< Where the others fly, in degrees: 0 is right, 90 up.
    float spread = 360;        ///< Degrees around the heading.

    // Each particle.
    ValueRange lifetime = 1;  ///< Seconds.
    ValueRange speed = 1;     ///< Units a second.
    ValueRange size = 0.2f;   ///< Units.
    ValueRange startRotation; ///< Degrees.
    ValueRange spin;          ///< Degrees a second.
    Gradient startColor;      ///< Any colour of it.
    Curve sizeOverLife;       ///< Share of its size. Without keys it stays.
    Gradient colorOverLife;
    float gravity = 0;            ///< Units a second, every second, downwards.
    float drag = 0;               ///< Share of its speed that it loses in a second.
    Ref<SceneObject> destination; ///< Wherever they fly, they end up there.

    Picture picture;
    bool adds = false;         ///< Lights up what lies behind.
    bool inWorldSpace = false; ///< Particles stay behind when the object moves.
    bool inRealTime = false;   ///< Whatever the game's time does.

    /// When the last particle, here and below, is gone and no more will come.
    BoundEvent onStopped;

    void Play();  ///< From the beginning, unless it plays already.
    void Stop();  ///< No more births; what lives lives on.
    void Clear(); ///< All particles are gone at once.
    bool IsPlaying() const { return playing; }
    bool IsAlive() const; ///< Plays or has particles, here or below.
    void SetStartColor(const Color& color) { startColor.Set(color, color); }

    struct Particle {
        glm::vec3 position, velocity;
        float age, lifetime, size, rotation, spin;
        Color color;
    };
    std::span<Particle> Particles() { return particles; }

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void Draw(const View& view) override;

private:
    void Emit(float seconds);
    void AddParticle();
    void Move(float seconds);
    void EndIfDone();

    std::vector<Particle> particles;
    float time = 0; // since the beginning, less than the duration while it emits
    float due = 0;  // particles that the rate owes
    bool playing = false;
    bool ended = true; // `onStopped` was raised since it last played
};

} // namespace engine
