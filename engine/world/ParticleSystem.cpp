/*
 * Simulates particles on the CPU and draws them as one batch of textured or plain squares. Each
 * update moves the existing particles, emits new ones while the system plays, and then checks
 * whether everything has ended. Particles are stored in world space or in the object's space
 * depending on `inWorldSpace`, so moving, adding and drawing must all agree on it. `Play`, `Stop`
 * and `Clear` also reach the systems on active objects below, and `onStopped` waits for those to
 * finish too.
 */
#include "engine/world/ParticleSystem.h"

#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "engine/drawing/Painter.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace engine {

static const Registered<ParticleSystem> registeredParticleSystem;

void ParticleSystem::Describe(Fields& f) {
    Drawable::Describe(f);
    f("duration", duration)("looping", looping)("playOnEnable", playOnEnable)("startDelay", startDelay)("rate", rate);
    f("bursts", bursts)("emission", emission)("most", most);
    f("shape", shape)("shapeSize", shapeSize)("heading", heading)("spread", spread);
    f("lifetime", lifetime)("speed", speed)("size", size)("startRotation", startRotation)("spin", spin);
    f("startColor", startColor)("sizeOverLife", sizeOverLife)("colorOverLife", colorOverLife);
    f("gravity", gravity)("drag", drag)("destination", destination);
    f("picture", picture)("adds", adds)("inWorldSpace", inWorldSpace)("inRealTime", inRealTime);
    f("stopped", onStopped);
    f.Method("Play", this, &ParticleSystem::Play).Method("Stop", this, &ParticleSystem::Stop);
    f.Method("Clear", this, &ParticleSystem::Clear);
}

/// Calls `act` for systems on active objects below this one. Creates no list, because effects do this in every frame.
template <class Do> static void ForEachBelow(const SceneObject& object, const Do& act) {
    for (const SceneObject* child : object.Children()) {
        // An inactive child ends the search of its whole branch.
        if (!child->IsActive()) continue;
        if (auto* system = child->GetComponent<ParticleSystem>()) act(*system);
        ForEachBelow(*child, act);
    }
}

void ParticleSystem::Play() {
    // A system that already plays keeps its time, but systems below that have stopped are still
    // started. Particles left from an earlier run stay.
    if (!playing) {
        playing = true;
        ended = false;
        // The start delay is the time below zero: a delay of 2 starts at -2, and emission begins
        // at 0.
        time = -startDelay;
        due = 0;
    }
    ForEachBelow(*object, [](ParticleSystem& system) {
        if (!system.playing) system.Play();
    });
}

void ParticleSystem::Stop() {
    playing = false;
    ForEachBelow(*object, [](ParticleSystem& system) { system.playing = false; });
}

void ParticleSystem::Clear() {
    particles.clear();
    ForEachBelow(*object, [](ParticleSystem& system) { system.particles.clear(); });
}

bool ParticleSystem::IsAlive() const {
    bool alive = playing || !particles.empty();
    if (!alive)
        ForEachBelow(*object,
                     [&](const ParticleSystem& system) { alive |= system.playing || !system.particles.empty(); });
    return alive;
}

void ParticleSystem::OnEnable() {
    Drawable::OnEnable();
    if (playOnEnable) Play();
}

void ParticleSystem::OnDisable() {
    Drawable::OnDisable();
    particles.clear();
    playing = false;
    ended = true; // disabling a system doesn't raise `onStopped`
}

void ParticleSystem::OnUpdate() {
    if (ended) return;
    const float seconds = inRealTime ? Time::UnscaledDelta() : Time::Delta();
    // Moving comes first, so that new particles aren't aged in the frame in which they appear. The
    // check for the end comes last, so that it sees them.
    Move(seconds);
    if (playing) Emit(seconds);
    EndIfDone();
}

void ParticleSystem::Move(float seconds) {
    // Gravity pulls along the object's own downward axis in both cases, so a rotated object also
    // rotates its gravity.
    const glm::vec3 down = inWorldSpace ? -Transform().Up() : glm::vec3(0, -1, 0);
    // The limit keeps a long frame from reversing the flight: a drag of 3 over 0.5 seconds would
    // give -0.5.
    const float kept = std::max(1 - drag * seconds, 0.0f);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity = particle.velocity * kept + down * (gravity * seconds);
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    // What remains is younger than its lifetime, so `Draw` gets a life below 1.
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

void ParticleSystem::Emit(float seconds) {
    while (playing && seconds > 0) { // a long frame can contain several repetitions
        const float from = time;
        // A step ends at the end of the repetition at the latest. With a looping duration of 1, a
        // time of 0.9 and a frame of 0.3 seconds, the first step takes 0.1 and the next repetition
        // the other 0.2.
        const float step = std::min(seconds, std::max(duration - time, 0.0f));
        time += step;
        seconds -= step;
        if (emission && time >= 0) {
            // Only time after the delay counts: a step from -0.1 to 0.2 adds 0.2 seconds' worth.
            // The fraction is kept, so a rate of 10 in frames of 0.016 seconds adds 0.16 each and
            // emits a particle in the seventh.
            due += rate * (time - std::max(from, 0.0f));
            // The interval includes its beginning but not its end, so that a burst on the border
            // between two steps fires once. One at `duration` or later isn't reached.
            for (const Burst& burst : bursts)
                if (burst.time >= from && burst.time < time) due += burst.count;
            for (; due >= 1; --due) AddParticle();
        }
        if (time < duration) return;
        time = 0;
        // Without a duration, steps would be 0 and a looping system would never leave this loop.
        playing = looping && duration > 0;
    }
}

void ParticleSystem::AddParticle() {
    // The caller reduces `due` anyway, so particles over the limit are dropped, not postponed.
    if (static_cast<int>(particles.size()) >= most || !Audience::IsThere()) return;
    Random& random = Random::Decoration();
    const auto direction = [](float degrees) {
        return glm::vec3(std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)), 0);
    };
    const glm::vec3 half(shapeSize * 0.5f, 0);
    // A heading of 90 with a spread of 60 gives directions from 60 to 120 degrees.
    glm::vec3 position(0), flight = direction(heading + random.Range(-0.5f, 0.5f) * spread);
    if (shape == Shape::Box) position = half * glm::vec3(random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), 0);
    if (shape == Shape::Disc || shape == Shape::Ring) {
        flight = direction(random.Range(0.0f, 360.0f));
        // The square root spreads particles evenly over a disc's area. Without it, they would
        // crowd in the middle.
        position = flight * half * (shape == Shape::Ring ? 1 : std::sqrt(random.Range(0.0f, 1.0f)));
    }
    glm::vec3 velocity = flight * speed.Draw(random);
    float ownSize = size.Draw(random);
    if (inWorldSpace) {
        const glm::mat4& matrix = Transform().Matrix();
        position = glm::vec3(matrix * glm::vec4(position, 1));
        // The 0 leaves out the object's position, so only its rotation and scale affect the
        // velocity.
        velocity = glm::vec3(matrix * glm::vec4(velocity, 0));
        ownSize *= glm::length(glm::vec3(matrix[0]));
    }
    // The minimum lifetime prevents a division by zero in `Draw`.
    particles.push_back({position, velocity, 0, std::max(lifetime.Draw(random), 0.001f), ownSize,
                         startRotation.Draw(random), spin.Draw(random), startColor.At(random.Range(0.0f, 1.0f))});
}

void ParticleSystem::EndIfDone() {
    // The system's own state is checked first, so that the objects below are only searched once it
    // is idle itself.
    if (playing || !particles.empty() || IsAlive()) return;
    // Set before the event, so that a handler can call `Play` without having its restart undone.
    ended = true;
    onStopped();
}

void ParticleSystem::Draw(const View& view) {
    if (particles.empty()) return;
    static std::vector<Vertex> vertices; // static, so that their memory is reused
    static std::vector<int> indices;
    vertices.clear();
    indices.clear();

    const glm::mat4& matrix = Transform().Matrix();
    // Particles in world space already got the object's scale when they were added. The others get
    // it here.
    const float scale = view.scale * (inWorldSpace ? 1 : glm::length(glm::vec3(matrix[0])));
    for (const Particle& particle : particles) {
        const float life = particle.age / particle.lifetime;
        glm::vec3 place = inWorldSpace ? particle.position : glm::vec3(matrix * glm::vec4(particle.position, 1));
        // The pull starts and ends gently: its share is about 0.16 at a quarter of the life, 0.5
        // at half and nearly 1 at the end, so it overrides the flight.
        if (destination) place = glm::mix(place, destination->transform.Position(), life * life * (3 - 2 * life));
        const glm::vec2 middle = view.ToPixels(place);
        const float share = sizeOverLife.Keys().empty() ? 1 : sizeOverLife.At(life);
        const float half = particle.size * share * scale * 0.5f, turn = glm::radians(particle.rotation);
        // The screen's y points down, so the negated sine makes positive angles turn
        // counterclockwise.
        const glm::vec2 right(std::cos(turn) * half, -std::sin(turn) * half), down(-right.y, right.x);

        Vertex corner;
        corner.SetColor(particle.color * colorOverLife.At(life));
        if (corner.a == 0) continue;
        const int first = static_cast<int>(vertices.size());
        for (const glm::vec2 uv : {glm::vec2(0, 0), {1, 0}, {1, 1}, {0, 1}}) {
            // Maps the texture coordinates 0 and 1 to -1 and 1, which are the opposite edges
            // around the middle.
            corner.position = middle + right * (uv.x * 2 - 1) + down * (uv.y * 2 - 1);
            corner.uv = uv;
            vertices.push_back(corner);
        }
        indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    // Use one texture for all particles, in the size of the largest one, since their sizes change all the time.
    const Texture* texture = picture.IsEmpty() ? nullptr : picture.At(glm::vec2(std::max(size.max, size.min) * scale));
    // An empty picture means plain squares. If there is a picture but no texture for it, nothing
    // is drawn, since plain squares would appear in its place.
    if (picture.IsEmpty() || texture != nullptr)
        Painter::Triangles(texture, vertices, indices, adds ? Blend::Add : Blend::Normal);
}

} // namespace engine
