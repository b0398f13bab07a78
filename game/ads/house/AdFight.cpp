/*
 * Plays the fight as a simulation in steps of a sixtieth of a second, with no randomness. Each
 * step sets the clock, lets the script add creeps and events, moves the creeps, has both towers
 * attack and lands the shots that are due. The dead are removed only after that, so pointers to
 * creeps hold while the towers attack. Shots outlive a step and therefore remember a creep by its
 * id. Effects change nothing in the fight: they are records with a start and a length for the
 * painter.
 */
#include "game/ads/house/AdFight.h"

#include "engine/core/Fields.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <numbers>

namespace {

constexpr float showStepSeconds = 1.0f / 60;

// The road of the picture "Ads/stage": up the left side, across the top, down the right side.
constexpr float roadLeft = 110, roadRight = 890, roadTop = 170, roadBottom = 770, roadBend = 130;
constexpr float roadSide = roadBottom - roadTop - roadBend;
constexpr float roadArc = roadBend * std::numbers::pi_v<float> / 2;
constexpr float roadAcross = roadRight - roadLeft - 2 * roadBend;

constexpr float creepEvery = 0.42f, lastCreepComes = 11.6f, creepSpeed = 250;
constexpr float showRange = 480, blastRadius = 170;

} // namespace

void AdTower::Describe(engine::Fields& f) {
    f("card", card)("trick", trick)("shot", shot)("color", color)("every", every)("damage", damage);
}

AdFight::AdFight(AdTower starTower, AdTower partnerTower)
    : star{std::move(starTower), starPlace, starLands}, partner{std::move(partnerTower), partnerPlace, partnerLands} {}

// The sides are 470 long, the bends about 204 each and the top 520, which makes about 1868 in all.
float AdFight::RoadLength() { return 2 * roadSide + 2 * roadArc + roadAcross; }

// Way 0 is the lower left end. From 470 on, the road bends around (240, 300), and it reaches the
// middle of the top, (500, 170), at half its length. The mirroring calls itself only once, as the
// mirrored way lies in the first half.
glm::vec2 AdFight::OnRoad(float way) {
    if (way > RoadLength() / 2) { // the second half mirrors the first
        const glm::vec2 mirrored = OnRoad(RoadLength() - way);
        return {roadLeft + roadRight - mirrored.x, mirrored.y};
    }
    if (way < roadSide) return {roadLeft, roadBottom - way};
    if (way > roadSide + roadArc) return {roadLeft + roadBend + way - roadSide - roadArc, roadTop};
    const float angle = (way - roadSide) / roadBend;
    return glm::vec2(roadLeft + roadBend, roadTop + roadBend) - roadBend * glm::vec2(std::cos(angle), std::sin(angle));
}

// Catches up after a long frame with several steps, and does nothing if less than a step has
// passed.
void AdFight::PlayUntil(double seconds) {
    while (static_cast<double>(steps + 1) * showStepSeconds <= seconds) Step();
}

// Compares step numbers, so that a moment is met in one step only and its event happens once. A
// moment within the first step would never be met, since the count is already 1 when the script
// first runs.
bool AdFight::Reached(float moment) const { return steps == static_cast<int>(moment / showStepSeconds); }

void AdFight::Step() {
    // Multiplying the count, rather than adding up step lengths, keeps rounding errors from piling
    // up.
    now = static_cast<float>(++steps) * showStepSeconds;
    FollowScript();
    MoveCreeps();
    Attack(star);
    Attack(partner);
    LandShots();
    // A creep that reaches the end of the road just vanishes. All kills count for the main tower,
    // even those of the partner, and they feed the growth of a Grow tower.
    std::erase_if(creeps, [this](const Creep& creep) {
        if (creep.health > 0) return creep.way >= RoadLength();
        ++star.kills;
        if (creep.isBoss) Add(Effect::Kind::Finale, creep.Place(), star.tower.color, 2.2f);
        else Add(Effect::Kind::Death, creep.Place(), {}, 0.7f);
        return true;
    });
    std::erase_if(effects, [this](const Effect& effect) { return now > effect.began + effect.seconds; });
}

void AdFight::FollowScript() {
    for (const Actor* actor : {&star, &partner})
        if (Reached(actor->landsAt)) Add(Effect::Kind::Landing, actor->place, actor->tower.color, 0.5f);
    for (const float merge : merges) {
        if (!Reached(merge)) continue;
        ++star.stars;
        Add(Effect::Kind::Merge, star.place, star.tower.color, 0.8f);
    }
    // At most one creep comes in a step. Number 27 is due at 11.34 and the next would be at 11.76,
    // too late, so 28 come, with about 20 to 56 hit points.
    if (now < lastCreepComes && now >= static_cast<float>(creepsMade) * creepEvery) {
        const float health = 20 + 3.2f * now;
        creeps.push_back(
            {.id = creepsMade, .speed = creepSpeed, .health = health, .fullHealth = health, .look = creepsMade % 3});
        ++creepsMade;
    }
    if (Reached(bossComes)) {
        // The boss covers 88% of the road, about 1644 units, in its 5.6 seconds. Its id of -2
        // differs from the creeps' ids, which count from 0, and from the -1 of mines.
        const float speed = RoadLength() * 0.88f / (bossFalls - bossComes);
        creeps.push_back({.id = -2, .speed = speed, .health = 1, .fullHealth = 1, .isBoss = true});
    }
    if (Reached(bossFalls))
        for (Creep& creep : creeps) creep.health = 0; // the boss takes all others with it
}

// The boss is neither slowed nor poisoned, since it must be at its place on time. For others,
// poison takes twice the main tower's damage per star each second: 40 with a damage of 10 and two
// stars.
void AdFight::MoveCreeps() {
    for (Creep& creep : creeps) {
        const bool isSlowed = now < creep.slowUntil && !creep.isBoss;
        creep.way += creep.speed * (isSlowed ? 0.5f : 1) * showStepSeconds;
        if (now < creep.poisonUntil && !creep.isBoss)
            creep.health -= star.tower.damage * 2 * static_cast<float>(star.stars) * showStepSeconds;
    }
}

void AdFight::Attack(Actor& actor) {
    using enum AdTower::Trick;
    const AdTower& tower = actor.tower;
    const bool isBoosted = partner.tower.trick == Boost && now > partner.landsAt;
    // With three stars and a boost the pace is 1.7 * 1.6 = 2.72, so a tower with `every` at 1
    // attacks about every 0.37 seconds.
    const float pace = (1 + 0.35f * static_cast<float>(actor.stars - 1)) * (isBoosted ? 1.6f : 1);
    if (tower.trick == Boost || now < actor.landsAt + 0.3f || now < actor.firedAt + tower.every / pace) return;

    std::vector<Creep*> targets;
    for (Creep& creep : creeps)
        if (creep.way > 260 && (tower.trick == Snipe || glm::distance(creep.Place(), actor.place) < showRange + 150))
            targets.push_back(&creep);
    if (targets.empty()) return;
    const auto urgency = [&](const Creep* creep) {
        // Creeps already slowed or poisoned drop behind all others by a whole road length, so the
        // effect is spread before it is renewed. Otherwise the creep that is furthest along comes
        // first.
        const bool isTreated = (tower.trick == Slow && now < creep->slowUntil) ||
                               (tower.trick == Poison && now < creep->poisonUntil && !creep->isBoss);
        return creep->way - (isTreated ? RoadLength() : 0);
    };
    std::ranges::sort(targets, std::greater(), urgency);

    // Set only once there is a target, so a tower that had none attacks as soon as one comes.
    actor.firedAt = now;
    const float growth = tower.trick == Grow ? 1 + 0.12f * static_cast<float>(actor.kills) : 1;
    const float damage = tower.damage * (1 + 0.5f * static_cast<float>(actor.stars - 1)) * growth;
    const glm::vec2 muzzle = actor.place - glm::vec2(0, 70);
    if (tower.trick == Chain || tower.trick == Snipe) {
        targets.resize(std::min<std::size_t>(targets.size(), tower.trick == Chain ? 3 : 1));
        // Each bolt starts where the last one ended, the first at the muzzle. These hits count at
        // once, without a shot.
        glm::vec2 from = muzzle;
        for (Creep* target : targets) {
            const auto kind = tower.trick == Chain ? Effect::Kind::Bolt : Effect::Kind::Beam;
            Add(kind, target->Place(), tower.color, 0.28f, std::exchange(from, target->Place()));
            Hit(*target, tower, damage);
        }
    } else if (tower.trick == Mine) {
        // The mine lands 280 ahead of the leading creep, but at least 60 before the end: a creep
        // at 600 gets it at 880, one at 1700 at about 1808.
        const float ahead = std::min(targets.front()->way + 280, RoadLength() - 60);
        shots.push_back({&tower, -1, muzzle, OnRoad(ahead), now, 0.45f, 110, damage});
    } else {
        targets.resize(std::min<std::size_t>(targets.size(), tower.trick == Spray ? 3 : 1));
        for (const Creep* target : targets) Throw(actor, *target, damage);
    }
}

void AdFight::Throw(const Actor& actor, const Creep& target, float damage) {
    using enum AdTower::Trick;
    const AdTower::Trick trick = actor.tower.trick;
    // The painter lobs shots that fly longer than 0.35 seconds, so Spray and Slow fly straight.
    const float seconds = trick == Spray ? 0.2f : trick == Slow ? 0.3f : 0.45f;
    const float size = trick == Spray  ? 56
                       : trick == Grow ? 70 + 6 * static_cast<float>(actor.kills)
                                       : 72 + 14 * static_cast<float>(actor.stars);
    shots.push_back(
        {&actor.tower, target.id, actor.place - glm::vec2(0, 70), target.Place(), now, seconds, size, damage});
}

void AdFight::LandShots() {
    using enum AdTower::Trick;
    std::erase_if(shots, [this](Shot& shot) {
        // A shot follows its creep. If that is gone, it flies on to the creep's last place. No
        // creep has the id -1, so mines stay where they were thrown.
        const auto target = std::ranges::find(creeps, shot.target, &Creep::id);
        if (target != creeps.end()) shot.to = target->Place();
        if (now < shot.firedAt + shot.seconds) return false;

        const AdTower& tower = *shot.tower;
        const auto isWithin = [&](const Creep& creep, float radius) {
            return glm::distance(creep.Place(), shot.to) < radius;
        };
        // A mine that has landed waits until a creep comes within 40 units, and goes off anyway
        // when the boss falls. Its blast then reaches much further, 170 units.
        if (tower.trick == Mine && now < bossFalls &&
            std::ranges::none_of(creeps, [&](const Creep& creep) { return isWithin(creep, 40); }))
            return false;
        // A blast hits whatever is near, even if its target is gone. Other shots are then lost.
        if (tower.trick == Splash || tower.trick == Mine) {
            Add(Effect::Kind::Blast, shot.to, tower.color, 0.45f);
            for (Creep& creep : creeps)
                if (isWithin(creep, blastRadius)) Hit(creep, tower, shot.damage);
        } else if (target != creeps.end()) {
            Hit(*target, tower, shot.damage);
        }
        return true;
    });
}

// A new hit restarts slowness or poison rather than adding to it. The boss's health is the share
// of its time that is left: a hit at 10.8 leaves at most 2.8 / 5.6 = 0.5. Taking the smaller value
// means that no hit can heal it, or revive it in the step in which it falls.
void AdFight::Hit(Creep& creep, const AdTower& tower, float damage) {
    creep.hitAt = now;
    if (tower.trick == AdTower::Trick::Slow) creep.slowUntil = now + 2.5f;
    if (tower.trick == AdTower::Trick::Poison) creep.poisonUntil = now + 4;
    // However hard it is hit, the boss only falls at the scripted time.
    if (creep.isBoss)
        creep.health = std::min(creep.health, std::max(0.04f, (bossFalls - now) / (bossFalls - bossComes)));
    else creep.health -= damage;
    Add(Effect::Kind::Hit, creep.Place(), tower.color, 0.22f);
}

void AdFight::Add(Effect::Kind kind, glm::vec2 at, const engine::Color& color, float seconds, glm::vec2 from) {
    effects.push_back({kind, at, from, color, now, seconds});
}
