#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/BoundEvent.h"
#include "engine/values/Curve.h"
#include "engine/values/Gradient.h"
#include "engine/values/ValueRange.h"
#include "engine/world/Drawable.h"

#include <span>
#include <vector>

namespace engine {

/// Many small pictures that appear, fly and fade. They start in the object's x-y plane, and always face the camera. The
/// systems below this one's object belong to it: they play, stop and are cleared together with it.
class ParticleSystem : public Drawable {
public:
    // Emission.
    float duration = 1; ///< Seconds in which it emits particles. Then it ends or, if `looping`, starts again.
    bool looping = false;
    bool playOnEnable = true;
    float startDelay = 0;
    float rate = 0; ///< Particles per second.
    struct Burst {
        float time = 0;
        int count = 10;
        void Describe(Fields& f) { f("time", time)("count", count); }
    };
    std::vector<Burst> bursts;
    bool emission = true; ///< If false, it continues to play without new particles.
    int most = 500;       ///< Maximum number of particles at a time.
    enum class Shape { Point, Disc, Ring, Box };
    Shape shape = Shape::Point;
    glm::vec2 shapeSize{1, 1}; ///< In units. From a disc or ring, particles fly away from the centre.
    float heading = 90;        ///< Where particles from a point or box fly, in degrees: 0 is right, 90 is up.
    float spread = 360;        ///< Range of directions around `heading`, in degrees.

    // Each particle.
    ValueRange lifetime = 1;  ///< Seconds.
    ValueRange speed = 1;     ///< Units per second.
    ValueRange size = 0.2f;   ///< Units.
    ValueRange startRotation; ///< Degrees.
    ValueRange spin;          ///< Degrees per second.
    Gradient startColor;      ///< Each particle gets a random colour of this gradient.
    Curve sizeOverLife;       ///< Share of the particle's size. Constant without keys.
    Gradient colorOverLife;
    float gravity = 0;            ///< Downward acceleration, in units per second squared.
    float drag = 0;               ///< The higher, the faster particles slow down.
    Ref<SceneObject> destination; ///< If set, particles end up there, wherever they fly.

    Picture picture;
    bool adds = false;         ///< If true, brightens what is behind.
    bool inWorldSpace = false; ///< If true, particles stay where they are when the object moves.
    bool inRealTime = false;   ///< If true, uses real time, even if the game is paused.

    /// Raised when no more particles will come and the last one has disappeared, both here and in the systems below.
    BoundEvent onStopped;

    void Play();  ///< Plays from the beginning, unless it is already playing.
    void Stop();  ///< Emits no more particles. Existing ones continue.
    void Clear(); ///< Removes all particles immediately.
    bool IsPlaying() const { return playing; }
    bool IsAlive() const; ///< Returns whether this or a system below is playing or has particles.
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
    float time = 0; // seconds since the current repetition began
    float due = 0;  // number of particles to emit, with the fraction left from earlier frames
    bool playing = false;
    bool ended = true; // whether updates can be skipped until it plays again
};

} // namespace engine
