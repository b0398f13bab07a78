#pragma once

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"

#include <deque>
#include <functional>
#include <gtest/gtest.h>

/// Tries one card in a real match without waves. Most expected values come from the card's window, so new numbers
/// rarely need new tests.
class CardTrial {
public:
    using Tower = TDCore::UnitTower;
    using Creep = TDCore::UnitCreep;
    static constexpr int centre = 7, above = 12, below = 2, left = 6, right = 8, corner = 0;
    static constexpr int plainCard = 49; ///< A card with single slow shots.
    static constexpr float tough = 1e6f;
    enum Kind { Common = 0, Giant = 5, Boss = 14 };

    struct Strength {
        int level = 0; ///< The towers' merge level.
        int cardLevel = 0, upgrades = 0;
        int skill = -1;
    };
    CardTrial(MatchDriver& match, int card, Strength strength, MatchType type = MatchType::New);
    const int card, level;

    // The values that the card's window shows at this strength.
    float Damage() const;
    float Interval() const;
    float Shown(int special) const; ///< The first (1) or second (2) special value.
    float Share(int special) const { return Shown(special) / 100; }

    // These towers begin at rest, and never hit critically by chance.
    Tower& Put(int anyCard, int node, int anyLevel, bool isPlayer = true);
    Tower& Own(int node = centre) { return Put(card, node, level); }
    Tower& Plain(int node, bool isPlayer = true) { return Put(plainCard, node, level, isPlayer); }
    static Tower& Wake(Tower& tower);
    static void Rest(Tower& tower);
    /// Makes the tower attack ten times a second, to measure probabilities.
    static Tower& Hurry(Tower& tower);
    static Tower* On(int node, bool isPlayer = true) { return TDCore::TowerManager::GetTowerOnNode(isPlayer, node); }
    /// `Name` and `NameOn` return the name and stars, such as "Air Tower*2", or "-" for an empty node.
    static std::string Name(int cardId, int anyLevel);
    static std::string NameOn(int node, bool isPlayer = true);
    static int CountTowers(bool isPlayer = true);
    static void Remove(int node, bool isPlayer = true);
    void Merge(int from, int to);
    /// Merges two towers of the card in the centre.
    void MergePair();
    static int Hammers();

    /// Places a motionless creep on a side's road, `place` quarters of a node to the right of the centre.
    Creep& Dummy(float place = 0, float hp = tough, Kind kind = Common, bool isPlayer = true);
    static float SpeedShare(const Creep& creep) { return creep.Get(&TDCore::Stats::speed) / creep.Level().speed; }
    /// Returns the damage of each step in which the creep lost hit points.
    std::vector<float>& DamageTaken(const Creep& creep);

    void Play(double seconds);
    /// Plays until `happens` returns true, and returns the seconds that this took. Throws after `atMostSeconds`.
    double Until(const std::function<bool()>& happens, double atMostSeconds = 60);
    /// Lets the tower attack `times` times and waits for the shots to land. Returns the seconds between attacks.
    float Attack(Tower& tower, int times = 1);

    /// Expects the tower to hit the oldest living creep, or a new one, for `factor` times its usual damage plus `plus`.
    void ExpectHits(Tower& tower, float factor, float plus = 0);
    /// Expects the time between the tower's attacks to be `factor` times the usual time.
    void ExpectPace(Tower& tower, float factor);
    static void ExpectChance(int happened, int tries, float chance);

private:
    /// Returns a value from the window of this card or of another one on the board.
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

/// Checks something that a card's text or window says.
using Promise = std::function<void(CardTrial&)>;
struct CardPromises {
    TowerIDs::TowerID card;
    std::vector<Promise> promises;
    friend void PrintTo(const CardPromises& row, std::ostream* out) { *out << static_cast<int>(row.card); }
};
/// Expects the damage of a plain hit and the time between attacks to match the card's window.
void Shoots(CardTrial& t);
/// Expects each hit of the tower to have this chance of killing a creep at once.
void ExpectKills(CardTrial& t, TDCore::UnitTower& tower, float chance);

// Together, these lists contain every card with rules of its own once.
std::vector<CardPromises> PromisesOfAttacks();
std::vector<CardPromises> PromisesOfBoards();
std::vector<CardPromises> PromisesOfMerges();
