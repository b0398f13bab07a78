#pragma once

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"

#include <deque>
#include <functional>
#include <gtest/gtest.h>

/// One card in a real duel whose waves are held back, so that only the creeps come that the trial asks for. What it
/// expects comes from the card's window, so new numbers need no new tests.
class CardTrial {
public:
    using Tower = TDCore::UnitTower;
    using Creep = TDCore::UnitCreep;
    static constexpr int centre = 7, above = 12, below = 2, left = 6, right = 8, corner = 0;
    static constexpr int plainCard = 49; ///< One slow shot at a time, and no rule of its own.
    static constexpr float tough = 1e6f;
    enum Kind { Common = 0, Giant = 5, Boss = 14 };

    struct Strength {
        int level = 0; ///< Of its towers.
        int cardLevel = 0, upgrades = 0;
        int skill = -1;
    };
    CardTrial(MatchDriver& match, int card, Strength strength, MatchType type = MatchType::New);
    const int card, level;

    // What the card's window says at this strength.
    float Damage() const;
    float Interval() const;
    float Shown(int special) const; ///< The first or the second special value.
    float Share(int special) const { return Shown(special) / 100; }

    // Towers hold their fire until they are woken, and never hit critically.
    Tower& Put(int anyCard, int node, int anyLevel, bool isPlayer = true);
    Tower& Own(int node = centre) { return Put(card, node, level); }
    Tower& Plain(int node, bool isPlayer = true) { return Put(plainCard, node, level, isPlayer); }
    static Tower& Wake(Tower& tower);
    static void Rest(Tower& tower);
    /// Ten attacks a second, to count what happens by chance.
    static Tower& Hurry(Tower& tower);
    static Tower* On(int node, bool isPlayer = true) { return TDCore::TowerManager::GetTowerOnNode(isPlayer, node); }
    /// Such as "Air*2", or "-" for an empty node.
    static std::string Name(int cardId, int anyLevel);
    static std::string NameOn(int node, bool isPlayer = true);
    static int CountTowers(bool isPlayer = true);
    static void Remove(int node, bool isPlayer = true);
    void Merge(int from, int to);
    /// Merges two of the card on the centre.
    void MergePair();
    static int Hammers();

    /// Stands on the road above the board. Place 0 is the foremost, and each place lies a quarter of a node behind.
    Creep& Dummy(float place = 0, float hp = tough, Kind kind = Common, bool isPlayer = true);
    static float SpeedShare(const Creep& creep) { return creep.Get(&TDCore::Stats::speed) / creep.Level().speed; }
    /// What the creep lost in each step in which it lost anything.
    std::vector<float>& DamageTaken(const Creep& creep);

    void Play(double seconds);
    /// Answers the seconds that it took, and throws when it doesn't happen.
    double Until(const std::function<bool()>& happens, double atMostSeconds = 60);
    /// Lets a resting tower attack so often, and waits for the shots to land. Answers the seconds between attacks.
    float Attack(Tower& tower, int times = 1);

    /// The tower's hit on the oldest creep that lives, or on a new one, is so many times its usual one, and so much
    /// more.
    void ExpectHits(Tower& tower, float factor, float plus = 0);
    /// The time between its attacks is so many times its usual one.
    void ExpectPace(Tower& tower, float factor);
    static void ExpectChance(int happened, int tries, float chance);

private:
    /// A number of the window of this card, or of one that is only there to help.
    float InWindow(int anyCard, int stat, int anyLevel) const;
    void Step();
    Creep& FirstCreep();

    struct Watched {
        Creep* creep;
        int instanceID;
        float hp;
        std::vector<float> damageTaken;
    };
    const Strength strength;
    GameDriver& game;
    std::deque<Watched> watched;
};

/// Something that a card's text or window says.
using Promise = std::function<void(CardTrial&)>;
struct CardPromises {
    TowerIDs::TowerID card;
    std::vector<Promise> promises;
    friend void PrintTo(const CardPromises& row, std::ostream* out) { *out << static_cast<int>(row.card); }
};
/// Its plain hit and the time between its attacks are those of its window.
void Shoots(CardTrial& t);
/// A hit of the tower ends a creep at once, by this chance.
void ExpectKills(CardTrial& t, TDCore::UnitTower& tower, float chance);

// Between them these name every card once.
std::vector<CardPromises> PromisesOfAttacks();
std::vector<CardPromises> PromisesOfBoards();
std::vector<CardPromises> PromisesOfMerges();
