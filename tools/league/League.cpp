#include "tools/league/League.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"
#include "tools/league/Dealer.h"
#include "tools/league/Workers.h"

using namespace TDCore;

namespace {

// The time between two looks at the match. It is also the length of a frame, because the fight has its own steps and
// nobody is watching.
constexpr double secondsPerLook = 0.2;
constexpr float longestMatch = 30 * 60;

/// Watches a match, and records what a spectator would notice.
class Observer {
public:
    /// The distance that counts as a lead, in units: about a quarter of the path.
    static constexpr float clearWay = 3;
    static constexpr float clearSeconds = 3; ///< A lead only counts if it lasts this long, or until the match ends.
    /// A match is calm as long as no creep has covered more than this part of its path.
    static constexpr float calmShare = 0.2f;
    static constexpr float oneBreath = 2; ///< In seconds. Losing all lives within this time comes as a surprise.

    explicit Observer(League::Played& played) : played(played) {}

    void Look() {
        NoteLead();
        NoteLives();
        NoteTowers();
        NoteThreat();
        const BossRounds& rounds = SpawnManager::Instance()->bosses;
        if (rounds.isPvpBossWaveInProgress && !played.endedByBoss) NoteBoss(rounds.nextBossName);
        played.endedByBoss = rounds.isPvpBossWaveInProgress;
    }
    bool WasBehindInLives(bool isPlayer) const { return wasBehind[isPlayer]; }

private:
    /// Returns whether the lower side leads, or nothing if neither does. The side with more lives leads. If they have
    /// the same number, it is the side whose first creep is clearly further from the exit.
    static std::optional<bool> Ahead() {
        if (const int lives = GameControl::GetLife(true) - GameControl::GetLife(false)) return lives > 0;
        const float way = DistanceLeft(true) - DistanceLeft(false);
        return std::abs(way) >= clearWay ? std::optional(way > 0) : std::nullopt;
    }
    static float DistanceLeft(bool isPlayer) {
        const UnitCreep* first = ActiveUnits::GetFurthestCreep(isPlayer, false);
        return first != nullptr ? first->GetDistToEnd() : Path::OfSide(isPlayer)->GetRemainingDistance(0);
    }

    void NoteLead() {
        for (const bool side : {false, true})
            wasBehind[side] |= GameControl::GetLife(side) < GameControl::GetLife(!side);
        const float now = GameControl::Instance()->totalGameTime;
        if (const std::optional<bool> next = Ahead(); std::exchange(ahead, next) != next) aheadSince = now;
        if (!ahead || (now - aheadSince < clearSeconds && !GameControl::IsGameOver())) return;
        if (leader && leader != ahead) ++played.leadChanges;
        leader = ahead;
    }
    void NoteLives() {
        const float now = GameControl::Instance()->totalGameTime;
        for (const bool side : {false, true}) {
            if (GameControl::GetLife(side) == allLives) unhurtAt[side] = now;
            if (GameControl::GetLife(side) == 0) played.fellAtOnce = now - unhurtAt[side] <= oneBreath;
        }
    }
    void NoteTowers() {
        for (const bool side : {false, true})
            for (const UnitTower* tower : TowerManager::GetActiveTowerList(side))
                played.mostStars[side] = std::max(played.mostStars[side], tower->level + 1);
    }
    void NoteThreat() {
        constexpr float firstMinute = 60;
        const float now = GameControl::Instance()->totalGameTime;
        float walked = 0;
        for (const bool side : {false, true})
            walked = std::max(walked, 1 - DistanceLeft(side) / Path::OfSide(side)->GetRemainingDistance(0));
        if (now <= firstMinute) played.furthestShare = std::max(played.furthestShare, walked);
        if (walked > calmShare) threatenedAt = now;
        played.longestCalm = std::max(played.longestCalm, now - threatenedAt);
    }

    void NoteBoss(const std::string& title) {
        if (played.bossesMet == std::ssize(played.bosses)) return;
        auto& room = played.bosses[played.bossesMet++];
        title.copy(room.data(), room.size() - 1);
    }

    League::Played& played;
    std::optional<bool> ahead, leader; ///< True for the lower side.
    const int allLives = GameControl::GetLife(true);
    float aheadSince = 0, threatenedAt = 0;
    std::array<float, 2> unhurtAt{};
    std::array<bool, 2> wasBehind{};
};

void PlayMatch(MatchDriver& driver, const MatchDescription& match, bool countsVariants, League::Played& played) {
    played = {.seed = match.seed, .arena = match.player.arena};
    std::ranges::transform(match.player.deck, played.lowerDeck.begin(), &MatchCard::id);
    std::ranges::transform(match.opponent.deck, played.upperDeck.begin(), &MatchCard::id);

    driver.Start(match);
    GameControl::Instance()->RecordAltVersionsInTests = countsVariants;
    Observer observer(played);
    while (!GameControl::IsGameOver() && GameControl::Instance()->totalGameTime < longestMatch) {
        driver.game.PlayFrames();
        observer.Look();
    }
    played.result = GameControl::Instance()->result;
    played.seconds = GameControl::Instance()->totalGameTime;
    played.wave = GameControl::Instance()->waveIdx + 1;
    if (const auto& cards = GameControl::Instance()->statistics.Of(true).cards; countsVariants)
        std::copy_n(cards.begin(), std::min(cards.size(), played.lowerDamage.size()), played.lowerDamage.begin());
    played.isComeback = observer.WasBehindInLives(played.result == MatchResult::Win);
}

} // namespace

std::vector<League::Played> League::PlayShare(int job) const {
    static Played played;
    GameDriver::ReportFailuresTo([](const std::string& failure) {
        if (played.errors++ == 0) fmt::print(stderr, "Seed {}: {}\n", played.seed, failure);
    });
    MatchDriver driver({.frameSeconds = secondsPerLook});
    if (trophies || event != EventID::NoEvent) driver.game.StartGame(); // loads the collection
    const Dealer dealer(*this);
    std::vector<Played> share;
    for (int number = job; number < matches; number += jobs) {
        PlayMatch(driver, dealer.Describe(firstSeed + number), countsVariants, played);
        share.push_back(played);
    }
    return share;
}

std::vector<League::Played> League::Play() const {
    std::vector<Played> all =
        Workers::Gather<Played>(std::min(jobs, matches), jobs, [&](int job) { return PlayShare(job); });
    std::ranges::sort(all, {}, &Played::seed);
    return all;
}
