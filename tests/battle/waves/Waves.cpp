/*
 * Runs a match for tests and logs its waves and arrivals. The constructor subscribes to the
 * events, starts the match and then removes what would make results random or hard to count. The
 * Play methods let time pass until a state is reached, while the other helpers look at the creeps
 * or change them at once. Logged times count from the first wave, so tests don't depend on how
 * long the match takes to begin.
 */
#include "tests/battle/waves/Waves.h"

#include "game/battle/units/ActiveUnits.h"

using namespace TDCore;

Waves::Waves(MatchDescription description, Visible seen) {
    // Shared by all matches, so only one should be running at a time. Each sets it anew at its
    // first wave, when waveStarts is still empty, and thus logs 0 for that wave.
    static double firstWaveAt = 0;
    onNewWaveE.Subscribe(this, [this](int) {
        if (waveStarts.empty()) firstWaveAt = FightClock::Now();
        waveStarts.push_back(FightClock::Now() - firstWaveAt);
    });
    UnitCreep::OnUnitSpawn.Subscribe(this, [this](UnitCreep& creep) {
        // Creeps that arrive before the first wave get the time 0. Their kind is the object's name
        // up to the first bracket, or the whole name if there is none.
        arrivals.push_back({waveStarts.empty() ? 0 : FightClock::Now() - firstWaveAt,
                            creep.object->name.substr(0, creep.object->name.find('(')), creep.IsPlayer, creep.waveIdx,
                            creep.hp, creep.GetSpeed(), creep.rscGainOnDestroyed[0]});
    });
    // Comes after the subscriptions, so that nothing that happens during the start is missed.
    Start(std::move(description), seen);
    GameControl::Instance()->life = GameControl::Instance()->aiLife = lives;
    if (!GameControl::IsCoopMode()) Manager().spawner.delayPlayerSpawnFirst = false; // otherwise random
    // Only kills pay, so that hammers can be counted.
    Manager().generator.attRscGainOnCleared.fill(GenAttribute::Disabled());
    // The generator's setting only affects waves still to come. Those generated during the start
    // already have their rewards.
    for (Wave& wave : Manager().waveList) wave.rscGainOnCleared = {};
}

MatchDescription Waves::Coop() {
    MatchDescription description = Duel();
    description.type = MatchType::Coop;
    return description;
}

std::vector<Waves::Arrival> Waves::ArrivalsOf(int wave, bool isPlayer) const {
    std::vector<Arrival> found = arrivals;
    std::erase_if(found, [&](const Arrival& each) { return each.wave != wave || each.isPlayer != isPlayer; });
    return found;
}

// Returns a list of its own, so callers can kill creeps while they go through it.
std::vector<UnitCreep*> Waves::Creeps(bool isPlayer) {
    std::vector<UnitCreep*> creeps;
    for (Unit* unit : ActiveUnits::GetActiveUnitList())
        if (unit->IsPlayer == isPlayer) creeps.push_back(unit->GetCreep());
    return creeps;
}

// Takes the first unit anew each time, as a death changes the list. It ends only when the list is
// empty, so it needs units that leave the list as soon as they are destroyed, unlike those on a
// guest's device.
void Waves::KillAll() {
    while (!ActiveUnits::GetActiveUnitList().empty()) ActiveUnits::GetActiveUnitList().front()->Destroyed(true);
}

void Waves::PlayToWave(int wave, bool killing) {
    game.WaitUntil(
        [&] {
            // Checked before killing, so the creeps of the wave that was waited for survive. The
            // limit grows with the wave: 40 s for wave 0, 140 s for wave 5.
            if (Manager().currentWaveIdx >= wave) return true;
            if (killing) KillAll();
            return false;
        },
        20 * (wave + 2), "the wave");
}

void Waves::PlayToBoss(const std::string& title) {
    BossRounds& bosses = Manager().bosses;
    game.WaitUntil(SpawnManager::IsCountdownToBossActive, 20, "the countdown");
    Manager().tables = {};
    // Shortens the countdown instead of waiting for it.
    bosses.timeToNextBoss = 0.1f;
    game.WaitUntil([&] { return bosses.isPvpBossWaveInProgress; });
    // Chooses the boss once the round has begun but before it spawns, so that the choice counts
    // for this round.
    bosses.picker.SelectBossByName(title);
    game.WaitUntil([] { return SpawnManager::IsBossWave() && Manager().CurrentWave()->spawned; }, 20, "the boss");
}

UnitCreep& Waves::Alone(const std::string& kind, float hp) {
    // With neither a boss roll nor a countdown to the next wave, the creep spawned below stays the
    // only one.
    Manager().bosses.roll.Stop();
    Manager().spawnCDType = SpawnCDType::None;
    GameControl::StartGame();
    return *Manager().factory.Spawn(*UnitCreep::FindTemplate(kind), {.hp = hp, .reward = {100}}, 0,
                                    *Path::OfSide(true));
}
