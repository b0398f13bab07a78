/*
 * Turns the player's side of bot matches into recordings. `Record` gathers them for co-op or duels
 * through `RecordOne`, which retries `TryToRecord` with fresh matches from `DescribeDuel`. In duel
 * buckets that don't go by waves, `TryAgainstBeginner` replays each recording and counts wins and
 * losses in its metadata, and `RecordForBeginners` picks the next bot's skill by these counts.
 * Decks and seeds are drawn from `chance`, so the order of calls affects them.
 */
#include "tools/seeds/SeedStudio.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/RandomDriver.h"
#include "game/opponents/library/CassetteDifficulty.h"
#include "game/opponents/matchups/Matchups.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "tools/league/Careers.h"

using namespace TDCore;

namespace {

/// Seconds between the moves of a bot without a plan, by skill. The skill above these is the planner.
constexpr std::array paces{12.0f, 9.0f, 7.0f, 5.5f, 4.5f, 3.5f, 2.5f, 1.5f};
// Skills 0 to 7 are indexes into `paces`, and 8, one past its end, means the planner. Adding a
// pace moves both constants.
constexpr int planner = paces.size(), middling = planner / 2;

constexpr int endlessLives = 1'000'000;
constexpr float longestWave = 5 * 60;
constexpr int widestBucket = 1000; ///< In trophies. Limits the highest bucket, which has no end.

// The default of `without` matches no index, so all cassettes count. At least one of them must
// have been tested, or `value` throws.
double ShareOf(const std::vector<Cassette>& cassettes, std::size_t without = SIZE_MAX) {
    std::vector<CassetteMetadata> counted;
    for (std::size_t i = 0; i < cassettes.size(); ++i)
        if (i != without) counted.push_back(cassettes[i].metadata);
    return SeedStudio::BeginnersShare(counted).value();
}

} // namespace

// `decks` is loaded by its initializer in the class, which reads `type`, so `type` must stay
// declared before it.
SeedStudio::SeedStudio(MatchDriver& driver, const TrophyBracket& bucket, MatchType type)
    : driver(driver), bucket(bucket), type(type), chance(bucket.trophyBracketMin) {
    NbGameManager::settings.maxDistToEndToRecord = -1; // record however close creeps get to the opponent's exit
}

SeedRecordings SeedStudio::Record() {
    SeedRecordings seeds;
    // The two lists stay parallel: entry i describes tape i.
    for (const Cassette& cassette : type == MatchType::Coop ? RecordPartners() : RecordOpponents()) {
        seeds.cassette_entries.push_back(cassette.metadata);
        seeds.tapes.push_back(cassette.GenerateRecordingContent());
    }
    return seeds;
}

std::vector<Cassette> SeedStudio::RecordOpponents() {
    const std::string name = CassetteShelf::BucketName(bucket.trophyBracketMin, bucket.trophyBracketMax);
    std::vector<Cassette> cassettes;
    // `RecordForBeginners` returns a full `perBucket`, so the loop below then adds nothing.
    // Otherwise that loop records all 12, with weaker bots at 0, 3, 6 and 9.
    if (!BucketStreakInfo::Of(name).useWavesForDifficulty) cassettes = RecordForBeginners();
    // One recording in three is easier, for players on a losing streak.
    for (int i = std::ssize(cassettes); i < perBucket; ++i)
        cassettes.push_back(RecordOne(i % 3 != 0 ? planner : chance.Range(middling + 1, planner)));

    // Set only now, because `DescribeDuel` copies it into each match, and the recordings and
    // trials above must not have it. It stays set.
    recordsPinch = true;
    std::vector<Cassette> takes;
    while (takes.size() < takesForPinch) takes.push_back(RecordOne(planner));
    cassettes.push_back(std::ranges::max(takes, {}, [](const Cassette& take) { return take.metadata.wave_reached; }));
    return cassettes;
}

std::vector<Cassette> SeedStudio::RecordPartners() {
    std::vector<Cassette> cassettes;
    while (cassettes.size() < partnersPerBucket) cassettes.push_back(RecordOne(planner));
    return cassettes;
}

std::vector<Cassette> SeedStudio::RecordForBeginners() {
    const double wanted = HasFirstMatches() ? firstShare : laterShare;
    const int gentle = HasFirstMatches() ? gentleAmongFirst : gentleAmongLater;
    std::vector<Cassette> kept;
    while (std::ssize(kept) < gentle) TryAgainstBeginner(kept.emplace_back(RecordOne(1 + std::ssize(kept) % 2)));
    int skill = middling;
    // Takes up to number 11 fill the bucket. Each of the 8 possible retakes adds a thirteenth
    // recording and drops one, perhaps itself, so a retake can't move the share further from the
    // wanted one.
    for (int take = gentle; take < perBucket + maxRetakes; ++take) {
        Cassette& last = kept.emplace_back(RecordOne(skill));
        TryAgainstBeginner(last);
        // Only change the skill if both the last recording and all of them together suggest it.
        const bool lastWasEasy = last.metadata.player_wins > wanted * trialsEach, allAreEasy = ShareOf(kept) > wanted;
        // With 0.55 wanted, 6 wins of 10 are easy and 5 aren't. After 7 wins and a total share of
        // 0.6, the next bot is one step better; after 7 wins and a total of 0.5, the skill stays.
        if (lastWasEasy == allAreEasy) skill = std::clamp(skill + (allAreEasy ? 1 : -1), 0, planner);

        if (kept.size() > perBucket) {
            const auto missWithout = [&](std::size_t one) { return std::abs(ShareOf(kept, one) - wanted); };
            // The search starts at `gentle`, so the slow recordings are never dropped.
            kept.erase(kept.begin() +
                       std::ranges::min(std::views::iota(std::size_t(gentle), kept.size()), {}, missWithout));
        }
        // Over 120 trials, 100 wins are a share of 0.833, close enough to 0.85, but 98 wins are
        // 0.817 and lead to another take.
        if (kept.size() == perBucket && std::abs(ShareOf(kept) - wanted) <= tolerance) break;
    }
    return kept;
}

Cassette SeedStudio::RecordGentleOpponent() {
    constexpr int takes = 40, trials = 30;
    Cassette best;
    // `bestMark` starts below any possible mark, so the first take is always kept and `best` gets
    // filled.
    for (int take = 0, bestMark = -1; take < takes && bestMark < trials; ++take) {
        Cassette cassette = RecordOne(1 + take % middling);
        // `held` must come first, because the call adds the wins that `mark` reads. The smaller
        // count decides: 30 matches with a boss but 21 wins give 21, and 28 wins with 12 bosses
        // give 12.
        const int held = TryAgainstBeginner(cassette, trials), mark = std::min(held, cassette.metadata.player_wins);
        if (mark <= bestMark) continue;
        bestMark = mark;
        best = std::move(cassette);
    }
    return best;
}

bool SeedStudio::HasFirstMatches() const {
    const int beforeTheLastOfThem = (Careers::firstMatches - 1) * ArenaCatalog::Current().arena.at(0).trophyWin;
    return bucket.trophyBracketMin <= beforeTheLastOfThem;
}

std::optional<double> SeedStudio::BeginnersShare(const std::vector<CassetteMetadata>& recordings) {
    // Sums before dividing, so a recording weighs as much as its matches: 9 wins of 10 and 3 of 30
    // give 12 of 40, which is 0.3 and not the average of 0.5.
    double won = 0, played = 0;
    for (const CassetteMetadata& recording : recordings) {
        won += recording.player_wins;
        played += static_cast<double>(recording.Plays());
    }
    return played > 0 ? std::optional(won / played) : std::nullopt;
}

/// Describes a match of two bots of the bucket.
MatchDescription SeedStudio::DescribeDuel() {
    const int width = std::min(bucket.trophyBracketMax - bucket.trophyBracketMin, widestBucket);
    const int trophies = bucket.trophyBracketMin + chance.Range(0, width + 1);
    MatchDescription duel{.type = type, .seed = chance.NextBits(), .pinchRecordingMode = recordsPinch};
    for (const bool isPlayer : {true, false}) {
        MatchSide& side = duel.Side(isPlayer) = Matchups::GenerateMatchupLevelUsingTrophies(decks, trophies, chance);
        side.trophies = trophies;
        side.arena = bucket.expectedArenaMin;
    }
    return duel;
}

Cassette SeedStudio::RecordOne(int skill) {
    constexpr int maxTries = 4;
    // Each try draws a new duel. The fourth accepts any outcome, which ends the loop.
    for (int tries = 1;; ++tries)
        if (std::optional<Cassette> cassette = TryToRecord(skill, tries == maxTries)) return *cassette;
}

std::optional<Cassette> SeedStudio::TryToRecord(int skill, bool anyWillDo) {
    MatchDescription duel = DescribeDuel();
    // Replays ignore the damage factors of bots, and players have none.
    duel.player.damageFactor = duel.opponent.damageFactor = 1;
    if (skill < planner) duel.player.driver = "RandomDriver";
    driver.Start(duel);
    if (skill < planner) {
        // Looked up after `Start`, since the driver's name above has to be set before the match
        // begins. The planner must skip this, as `at` would throw for it.
        auto& hands = *GameControl::Instance()->object->GetComponentInChildren<RandomDriver>();
        hands.secondsPerMove = paces.at(skill);
        hands.upgradeChance = 0.3f;
        hands.isUneven = true;
    }

    GameControl& match = *GameControl::Instance();
    // Must be read before the next line overwrites `life`. A side starting with 3 lives counts as
    // beaten at 999,997.
    const int defeatedAt = endlessLives - match.life;
    match.life = match.aiLife = endlessLives;
    const auto playUntil = [&](auto isDone) {
        // Stop at the last boss that a recording can name, and also if a boss is held up forever.
        while (!isDone() && !GameControl::IsGameOver() &&
               SpawnManager::GetBossRound() < CassetteMetadata::maxBosses - 1 && match.timeSinceWaveStart < longestWave)
            driver.game.PlayFrames();
    };
    const bool isCoop = type == MatchType::Coop;
    playUntil([&] { return match.life <= defeatedAt || (isCoop && match.aiLife <= defeatedAt); });
    const int bossesMet = isCoop ? SpawnManager::Instance()->coop.coopBossRound : SpawnManager::GetBossRound();
    if (bossesMet < 1 && !anyWillDo) return std::nullopt;
    // In co-op, a bot takes over the partner's board when the recording ends, so the recording needs no further waves.
    const int lastWave = SpawnManager::GetCurrentWaveIndex() + (isCoop ? 0 : wavesAfterDefeat);
    // A duel lost in wave 12 is played on until wave 20. In co-op, this returns at once.
    playUntil([&] { return SpawnManager::GetCurrentWaveIndex() >= lastWave; });
    // Covers both calls of `playUntil`: if the first gave up on a wave, the second returned
    // without playing.
    if (match.timeSinceWaveStart >= longestWave) {
        const auto cards = [](const MatchSide& side) { return side.deck | std::views::transform(&MatchCard::id); };
        fmt::print("Wave {} with {} never ended, between the decks {} and {}\n", SpawnManager::GetCurrentWaveIndex(),
                   SpawnManager::Instance()->bosses.nextBossName, fmt::join(cards(duel.player), ","),
                   fmt::join(cards(duel.opponent), ","));
        if (!anyWillDo) return std::nullopt;
    }

    Cassette cassette = CassetteRecorder::Instance()->Finish(MatchResult::None, fmt::format("{:08x}", duel.seed));
    // Remove the towers' timers. Towers have their own in a replay, and only those that can rage use the recorded ones.
    std::erase_if(cassette.records, [](const ::Record& line) { return line.action.starts_with("Time triggered"); });
    // Reading the shortened text back makes the trials replay the same content that `Record` later
    // stores.
    return Cassette::Read(cassette.metadata, cassette.GenerateRecordingContent());
}

int SeedStudio::TryAgainstBeginner(Cassette& cassette, int trials) {
    int withBoss = 0;
    // Copied before the trials, so the counts added below don't change the recording that is being
    // replayed.
    const auto recording = std::make_shared<const Cassette>(cassette);
    for (int trial = 0; trial < trials; ++trial) {
        MatchDescription duel = DescribeDuel();
        duel.player = {.trophies = duel.player.trophies, .arena = duel.player.arena};
        Careers::SeatBeginner(duel.player);
        CassettePlayer::SetRecording(duel.opponent, recording);
        driver.Start(duel);
        // Anything but a win counts as a loss, so each trial adds exactly one match.
        ++(driver.PlayToEnd() == MatchResult::Win ? cassette.metadata.player_wins : cassette.metadata.player_loses);
        withBoss += SpawnManager::IsBossWave() || SpawnManager::GetBossRound() > 0;
    }
    return withBoss;
}
