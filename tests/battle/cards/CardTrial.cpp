/*
 * Starts a duel with one card in the player's deck and no waves, then advances it frame by frame
 * so that tests can compare measured hits, pace and effects with the values in the card's window.
 * Towers are placed at rest and creeps without movement, so a test decides when fighting begins.
 * Time passes through `Step`, which also notes how many hit points the watched creeps lost;
 * `ExpectHits` and `ExpectKills` read those notes.
 */
#include "tests/battle/cards/CardTrial.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/inventory/Inventory.h"

using namespace TDCore;

// Counting an infinite cooldown down leaves it infinite, so a resting tower stays at rest until
// `Wake` sets it to 0.
constexpr float never = std::numeric_limits<float>::infinity();
constexpr double longestFlight = 1;

constexpr int damageStat = 6, intervalStat = 9;

CardTrial::CardTrial(MatchDriver& match, int card, Strength strength, MatchType type)
    : card(card), level(strength.level), strength(strength), game(match.game) {
    if (Inventory::Instance()->GetPlayerInfoStatic(card) == nullptr) Inventory::Instance()->ReloadInventory();
    MatchDescription description = MatchDriver::Duel();
    description.type = type;
    std::vector<MatchCard>& deck = description.player.deck;
    // Other copies of the card go first, so the deck holds it once, at index 0, with the strength
    // under test. The upgrades below use that index.
    std::erase_if(deck, [&](const MatchCard& other) { return other.id == card; });
    deck.insert(deck.begin(), {.id = card, .level = strength.cardLevel, .skill = strength.skill});
    deck.resize(MatchSide::deckSize);
    match.Start(std::move(description));
    for (int i = 0; i < strength.upgrades; ++i) TowerUpgrades::Repeat(true, 0);
    SpawnManager::Instance()->bosses.roll.Stop();
    SpawnManager::Instance()->SetEnabled(false);
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 10'000;
    GameControl::StartGame();
}

// ---------------------------------------------------------------- the card's window

float CardTrial::InWindow(int anyCard, int stat, int anyLevel) const {
    // Other cards are read without card levels or upgrades, but at the merge level passed in.
    // Damage merges by multiplying; the interval and both special values use the dividing rule.
    const Strength its = anyCard == card ? strength : Strength();
    const auto merging = stat == damageStat ? CardStat::Merging::Multiplies : CardStat::Merging::Divides;
    return Inventory::Instance()->GetPlayerInfoStatic(anyCard)->stats.at(stat).At(its.cardLevel, anyLevel, its.upgrades,
                                                                                  merging);
}

float CardTrial::Damage() const { return InWindow(card, damageStat, level); }
float CardTrial::Interval() const { return InWindow(card, intervalStat, level); }
float CardTrial::Shown(int special) const { return InWindow(card, intervalStat + special, level); }

// ---------------------------------------------------------------- towers

UnitTower& CardTrial::Put(int anyCard, int node, int anyLevel, bool isPlayer) {
    UnitTower& tower = MatchDriver::Build(anyCard, node, anyLevel, isPlayer);
    for (Stats& stats : tower.statsList) stats.critChance = -1; // never critical by chance, whatever buffs add
    Rest(tower);
    return tower;
}

UnitTower& CardTrial::Wake(UnitTower& tower) {
    tower.cooldown = 0;
    return tower;
}

void CardTrial::Rest(UnitTower& tower) { tower.cooldown = never; }

UnitTower& CardTrial::Hurry(UnitTower& tower) {
    for (Stats& stats : tower.statsList) stats.cooldown = 0;
    return Wake(tower);
}

std::string CardTrial::Name(int cardId, int anyLevel) {
    return fmt::format("{}*{}", Tower_DB::GetByPlayerInfoStaticID(cardId)->unitName, anyLevel + 1);
}

std::string CardTrial::NameOn(int node, bool isPlayer) {
    const UnitTower* tower = On(node, isPlayer);
    return tower != nullptr ? Name(tower->PlayerInfoStaticId, tower->level) : "-";
}

int CardTrial::CountTowers(bool isPlayer) {
    return static_cast<int>(TowerManager::GetActiveTowerList(isPlayer).size());
}

void CardTrial::Remove(int node, bool isPlayer) {
    TowerManager::RemoveTowerImmediate(MatchDriver::TowerOn(node, isPlayer));
}

void CardTrial::Merge(int from, int to) {
    Step();
    if (!TowerManager::MergeTower(MatchDriver::TowerOn(from), MatchDriver::TowerOn(to)))
        throw std::runtime_error(fmt::format("{} doesn't merge with {}", NameOn(from), NameOn(to)));
    // The merged tower may arrive with a running cooldown, so the player's towers are all put to
    // rest again.
    for (UnitTower* tower : TowerManager::GetActiveTowerList(true)) Rest(*tower);
}

void CardTrial::MergePair() {
    Own(corner);
    Own(centre);
    Merge(corner, centre);
}

int CardTrial::Hammers() { return RscManager::GetRscAmount(true); }

// ---------------------------------------------------------------- creeps

UnitCreep& CardTrial::Dummy(float place, float hp, Kind kind, bool isPlayer) {
    UnitCreep& creep =
        *SpawnManager::Instance()->factory.Spawn(*Creep_DB::GetPrefab(kind), {.hp = hp}, 0, *Path::OfSide(isPlayer));
    creep.cooldown = never; // bosses don't use their abilities
    creep.speedMultiplier = 0;
    // The ID is kept beside the pointer because the pool may give the same object to a later
    // creep. A deque keeps references to its elements valid when more are appended, so callers can
    // hold a `DamageTaken` list while adding creeps.
    watched.push_back({&creep, creep.instanceID, creep.hp});
    // The player's creeps still head for their first corner, on the left, so the leftmost creep is the foremost.
    creep.Transform().SetPosition({0.25f * place, 0, creep.path->GetAllWaypointList().at(1).z});
    return creep;
}

// `watched` is in order of creation, so the first living entry is the oldest creep.
UnitCreep& CardTrial::FirstCreep() {
    const auto living = std::ranges::find_if(watched, [](const Watched& each) {
        return each.creep->instanceID == each.instanceID && !each.creep->IsDestroyed();
    });
    return living != watched.end() ? *living->creep : Dummy();
}

// The creep must have been placed with `Dummy` in this trial: the search expects a match.
std::vector<float>& CardTrial::DamageTaken(const UnitCreep& creep) {
    return std::ranges::find(watched, creep.instanceID, &Watched::instanceID)->damageTaken;
}

// ---------------------------------------------------------------- time

void CardTrial::Step() {
    game.PlayFrames();
    for (Watched& each : watched) {
        if (each.creep->instanceID != each.instanceID) continue; // the pool has reused its object for another creep
        // Losses within one frame become one entry: hits of 30 and 20 in the same frame are noted
        // as 50. Healing just moves the baseline.
        if (each.creep->hp < each.hp) each.damageTaken.push_back(each.hp - each.creep->hp);
        each.hp = each.creep->hp;
    }
}

void CardTrial::Play(double seconds) {
    for (long steps = std::lround(seconds / game.frameSeconds); steps > 0; --steps) Step();
}

// The condition is tested before the first frame, so an event that has already happened gives 0 s
// and plays nothing.
double CardTrial::Until(const std::function<bool()>& happens, double atMostSeconds) {
    double seconds = 0;
    for (; !happens(); seconds += game.frameSeconds) {
        if (seconds > atMostSeconds)
            throw std::runtime_error(fmt::format("The expected event didn't happen within {} s", atMostSeconds));
        Step();
    }
    return seconds;
}

// An attack shows as a rise of the cooldown from one frame to the next. The wait for the first
// attack isn't counted: three attacks give two gaps, so the sum is divided by 2, and a single
// attack returns 0.
float CardTrial::Attack(UnitTower& tower, int times) {
    Step();
    Wake(tower);
    double seconds = 0;
    for (int attack = 0; attack < times; ++attack) {
        float before = tower.cooldown;
        const double waited = Until([&] { return std::exchange(before, tower.cooldown) < tower.cooldown; });
        if (attack > 0) seconds += waited;
    }
    Rest(tower);
    Play(longestFlight);
    return static_cast<float>(seconds / std::max(times - 1, 1));
}

// ---------------------------------------------------------------- expectations

void CardTrial::ExpectHits(UnitTower& tower, float factor, float plus) {
    std::vector<float>& damageTaken = DamageTaken(FirstCreep());
    damageTaken.clear();
    Attack(tower);
    ASSERT_FALSE(damageTaken.empty()) << tower.unitName << " hit no creep";
    const float usual = InWindow(tower.PlayerInfoStaticId, damageStat, tower.level);
    const float expected = usual * factor + plus, rounding = 0.6f * std::max(factor, 1.0f);
    EXPECT_NEAR(*std::ranges::max_element(damageTaken), expected, rounding + 0.01f * expected)
        << tower.unitName << " on node " << tower.nodeID << " should hit for " << factor << " * " << usual << " + "
        << plus;
}

void CardTrial::ExpectPace(UnitTower& tower, float factor) {
    // Called for its side effect: without a living creep it places one, so that the tower has a
    // target.
    FirstCreep();
    const float usual = InWindow(tower.PlayerInfoStaticId, intervalStat, tower.level);
    EXPECT_NEAR(Attack(tower, 2), usual * factor, 1.5 * game.frameSeconds + 0.01 * usual)
        << tower.unitName << " on node " << tower.nodeID << " should wait " << factor << " * " << usual << " s";
}

// The tolerance is 3.3 standard deviations of a binomial count. For 200 tries at 25%, 50 are
// expected, give or take 3.3 * sqrt(37.5), about 20. The small subtraction keeps 12% from becoming
// 13% through float error, while 12.1% does become 13%.
void CardTrial::ExpectChance(int happened, int tries, float chance) {
    chance = std::ceil(chance * 100 - 0.001f) / 100; // some rules round chances up to whole percents
    const float expected = chance * static_cast<float>(tries);
    ASSERT_GT(expected, 12) << "too few tries to tell";
    EXPECT_NEAR(static_cast<float>(happened), expected, 3.3f * std::sqrt(expected * (1 - chance)))
        << "in " << tries << " tries";
}

void Shoots(CardTrial& t) {
    UnitTower& tower = t.Own();
    t.ExpectHits(tower, 1);
    t.ExpectPace(tower, 1);
}

void ExpectKills(CardTrial& t, UnitTower& tower, float chance) {
    int kills = 0, hits = 0;
    t.Hurry(tower);
    // Hits are collected until at least 25 kills are expected, so a chance of 5% takes 500 hits or
    // more.
    while (static_cast<float>(hits) * chance < 25) {
        UnitCreep& creep = t.Dummy();
        t.Until([&] { return creep.IsDestroyed(); }, 300);
        hits += static_cast<int>(t.DamageTaken(creep).size());
        ++kills;
    }
    t.ExpectChance(kills, hits, chance);
}
