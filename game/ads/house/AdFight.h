#pragma once

#include "engine/drawing/Picture.h"
#include "engine/values/Color.h"

#include <glm/vec2.hpp>
#include <vector>

namespace engine {
class Fields;
}

/// A tower in a house ad, which can only do what it is best known for.
struct AdTower {
    enum class Trick { Splash, Slow, Poison, Chain, Spray, Snipe, Mine, Grow, Boost };

    int card = 0;
    Trick trick = Trick::Splash;
    engine::Picture shot;
    engine::Color color;
    float every = 1;   ///< Seconds between two attacks, with one star and no boost.
    float damage = 10; ///< Damage of an attack, with one star. The first creep has about 20 hit points.

    void Describe(engine::Fields& f);
};

/// The fight in a house ad. It follows a script and isn't a real match: the main tower lands, is merged twice and gets
/// a partner, and together they stop a boss just before the gate. It uses none of the game's rules, and affects
/// nothing. Positions are in units of the stage, from its upper left corner. Times are in seconds since the ad began.
class AdFight {
public:
    static constexpr glm::vec2 stageSize{1000, 900};
    static constexpr glm::vec2 starPlace{500, 440}, partnerPlace{300, 700}, twinPlace{700, 700};

    static constexpr float starLands = 0.6f, partnerLands = 6.4f, bossComes = 8, bossFalls = 13.6f;
    static constexpr float merges[] = {4, 10.6f};
    static constexpr float twinComesBefore = 1.5f; ///< Seconds from the twin's appearance to the merge.

    struct Creep {
        int id = 0;
        float way = 0, speed = 0; ///< Along the road.
        float health = 0, fullHealth = 0;
        float hitAt = -1, slowUntil = 0, poisonUntil = 0;
        int look = 0;
        bool isBoss = false;
        glm::vec2 Place() const { return OnRoad(way); }
    };
    struct Shot {
        const AdTower* tower = nullptr;
        int target = -1; ///< -1 for a mine, which lies at `to`.
        glm::vec2 from{0}, to{0};
        float firedAt = 0, seconds = 0, size = 0, damage = 0;
    };
    struct Effect {
        enum class Kind { Hit, Blast, Bolt, Beam, Death, Landing, Merge, Finale };
        Kind kind{};
        glm::vec2 at{0}, from{0};
        engine::Color color;
        float began = 0, seconds = 0;
    };
    struct Actor {
        AdTower tower;
        glm::vec2 place{0};
        float landsAt = 0, firedAt = -1;
        int stars = 1, kills = 0;
    };

    AdFight(AdTower star, AdTower partner);
    AdFight(const AdFight&) = delete; // its shots point to its towers

    /// Continues the fight in steps of equal length, so that the ad looks the same at every frame rate.
    void PlayUntil(double seconds);
    static glm::vec2 OnRoad(float way);
    static float RoadLength();

    float now = 0;
    Actor star, partner;
    std::vector<Creep> creeps; ///< Oldest first.
    std::vector<Shot> shots;
    std::vector<Effect> effects;

private:
    void Step();
    bool Reached(float moment) const;
    void FollowScript();
    void MoveCreeps();
    void Attack(Actor& actor);
    void Throw(const Actor& actor, const Creep& target, float damage);
    void LandShots();
    void Hit(Creep& creep, const AdTower& tower, float damage);
    void Add(Effect::Kind kind, glm::vec2 at, const engine::Color& color, float seconds, glm::vec2 from = {});

    int steps = 0, creepsMade = 0;
};
