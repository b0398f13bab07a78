/*
 * Feeds a recorded match back into the running one as the opponent's moves. `SetRecording` must
 * come before the player is created, because `OnCreate` takes the recording from the match, parses
 * its records into `lines` and copies the boss values into queues. `Play` then performs the lines
 * that are due through `board`, while the static boss methods hand out the queued values on
 * request. When the lines or the boss targets run out, `AiManager` is told to remove the replay,
 * with a code for the reason.
 */
#include "game/opponents/recordings/CassettePlayer.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/opponents/AiManager.h"

using namespace TDCore;

static const engine::Registered<CassettePlayer> registeredCassettePlayer;

// Moves the value out before `pop_front` destroys it. An empty queue gives nothing instead of
// undefined behaviour.
template <class T> static std::optional<T> TakeFirst(std::deque<T>& queue) {
    if (queue.empty()) return std::nullopt;
    T first = std::move(queue.front());
    queue.pop_front();
    return first;
}

/// Returns whether the recorded player did this themselves. Towers also do things on their own.
static bool IsMove(const Recorded::Action& action) {
    // Builds without `useRsc` cost no hammers, so they don't show that the player was still there.
    const auto* build = std::get_if<Recorded::Build>(&action);
    return (build != nullptr && build->useRsc) || std::holds_alternative<Recorded::Merge>(action) ||
           std::holds_alternative<Recorded::PurchasePerk>(action);
}

void CassettePlayer::SetRecording(MatchSide& opponent, std::shared_ptr<const Cassette> recording) {
    opponent.deck = recording->metadata.Deck();
    opponent.critMultiplier = recording->metadata.critical_mul;
    // Clears the reason that an earlier replay may have left behind.
    opponent.shutdownReason = ShutdownCode::NoShutdown;
    // The pointer is moved last, since the lines above still read through it.
    opponent.recording = std::move(recording);
}

void CassettePlayer::OnCreate() {
    cassette = GameController::match.opponent.recording;
    if (isPlayer || !cassette) throw std::logic_error("CassettePlayer needs an opponent with a recording");
    SceneSingleton::OnCreate();
    // Each line points into `cassette->records` instead of copying the record. This holds because
    // `cassette` shares ownership and the recording is const, so its vector can't be reallocated.
    for (const Record& record : cassette->records) lines.push_back({&record, Recorded::Parse(record.action)});
    if (GameControl::IsCoopMode()) DropWavesWithoutPartner();
    bossTitlesToRoll.assign(cassette->bossTitlesToRoll.begin(), cassette->bossTitlesToRoll.end());
    prebossHPs.assign(cassette->prebossHPs.begin(), cassette->prebossHPs.end());
    legacyBossTargets.assign(cassette->legacyBossTargets.begin(), cassette->legacyBossTargets.end());
    for (const std::vector<int>& round : cassette->bossTargetsV2) bossTargets.emplace_back(round.begin(), round.end());
    // The count starts at -1, so the opponent's first boss makes it 0, the index of the first list
    // in `bossTargets`.
    onNewUnitE.Subscribe(this, [this](Unit& unit) { coopBossRound += unit.isBoss && !unit.IsPlayer ? 1 : 0; });
}

// Follows the moves from wave to wave until a gap is too long. With moves in waves 1, 2 and 6, the
// last wave is 2, because 6 is more than 2 + 3, and everything after wave 2 goes. This expects the
// lines in order of their waves.
void CassettePlayer::DropWavesWithoutPartner() {
    constexpr int longestPause = 3; // in waves
    int lastWave = -1;
    for (const Line& line : lines)
        if (IsMove(line.action) && line.record->wave <= lastWave + longestPause) lastWave = line.record->wave;
    std::erase_if(lines, [lastWave](const Line& line) { return line.record->wave > lastWave; });
}

// Only disables the instance, which is enough for `UseAndReady` to return false from then on.
void CassettePlayer::Stop() {
    if (Available()) Instance()->SetEnabled(false);
}

// ---------------------------------------------------------------- playing the lines

void CassettePlayer::Play() {
    if (lines.empty()) return AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::NoRecordsLeft);
    if (!ShouldActionPlay(lines.front())) return;
    // Play everything from the same step, in order: a rocket starts from a tower that the merge is about to remove.
    const Record& first = *lines.front().record;
    while (IsEnabled() && !lines.empty() && lines.front().record->IsAtTimeOf(first)) PlayAction(*TakeFirst(lines));
}

// Decides about the front line only, so a line that must wait also holds back those behind it.
bool CassettePlayer::ShouldActionPlay(const Line& line) const {
    constexpr float openingSeconds = 20, patientSeconds = 60, hammersPerSecond = 5;
    constexpr int lastPatientWave = 7;
    const int wave = SpawnManager::GetCurrentWaveIndex();
    const Record& record = *line.record;
    // Lines from earlier waves are already due, whatever their second.
    if (record.wave > wave ||
        (record.wave == wave && record.timeSinceWaveStart > GameControl::Instance()->timeSinceWaveStart))
        return false;

    // At the start, players can still keep count of the other side's hammers, and would notice free ones.
    const std::int64_t shortfall = Cost(line.action) + netExcessHammersSpent - RscManager::GetRscAmount(isPlayer);
    const float toBoss = SpawnManager::GetTimeToNextBoss();
    if (FightClock::Now() >= openingSeconds || shortfall < 1 || GameController::IsTutorialGame() ||
        toBoss < TimeBeforeBossToCheat || wave > lastPatientWave ||
        SpawnManager::Instance()->bosses.isPvpBossWaveInProgress)
        return true;
    // The allowance grows by 5 hammers a second, from 0 at 60 seconds before the boss to 200 at 20
    // seconds. A shortfall of 25 therefore waits until 55 seconds are left.
    return (patientSeconds - toBoss) * hammersPerSecond >= static_cast<float>(shortfall);
}

int CassettePlayer::Cost(const Recorded::Action& action) {
    // Upgrades count as more expensive than they are for players.
    constexpr std::array upgradeCost{200, 400, 700, 999, 0};
    if (GameController::IsTutorialGame()) return 0;
    if (const auto* build = std::get_if<Recorded::Build>(&action))
        return build->useRsc ? TowerManager::GetTowerPrice(false) : 0;
    // The card's current level picks the price: 200 at level 0, 999 at level 3, and nothing at
    // level 4. `at` throws for a level beyond the table.
    if (const auto* upgrade = std::get_if<Recorded::PurchasePerk>(&action))
        return upgradeCost.at(TowerUpgrades::LevelOfSlot(false, GameController::match.opponent.SlotOf(upgrade->card)));
    return 0;
}

void CassettePlayer::PlayAction(const Line& line) {
    const auto* upgrade = std::get_if<Recorded::PurchasePerk>(&line.action);
    // This comes before `Cost`, which looks up the card's slot in the deck.
    if (upgrade != nullptr && !TowerManager::DeckHas(isPlayer, upgrade->card))
        return AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::WrongTowersForPerkUpgrade);
    if (const auto* unknown = std::get_if<Recorded::Unknown>(&line.action))
        return ReportUnknown(unknown->name, *line.record);

    // Adds exactly what is missing: with a cost of 30 and 10 hammers, the side gains 20, and the
    // debt grows by 20.
    if (const int lacking = Cost(line.action) - RscManager::GetRscAmount(isPlayer); lacking > 0) {
        netExcessHammersSpent += lacking;
        RscManager::GainRsc(lacking, isPlayer);
    }
    // An action that fails is logged and skipped, and the replay goes on with the next line.
    try {
        std::visit([this](const auto& action) { board.Play(action); }, line.action);
    } catch (const std::exception& failure) {
        engine::Log::Warning("{}", failure.what());
        engine::Log::Warning("On input {}", line.record->action);
    }
}

void CassettePlayer::ReportUnknown(const std::string& name, const Record& record) {
    engine::Log::Warning("Unimplemented action: {}.\nFull action: {}", name, record.action);
    // Each unknown action is logged, but the alert goes out once per replay, however many follow.
    if (std::exchange(warnedUnimplementedAction, true)) return;
    NbNetworkUtils::YeetMessageToAlertsChannel(
        fmt::format("Cassettes unimplemented action: {}. Remove {} cassette from the game to avoid this warning.", name,
                    cassette->metadata.path));
}

// ---------------------------------------------------------------- bosses

std::optional<std::string> CassettePlayer::PeekBossTitle() {
    if (!UseAndReady() || Instance()->bossTitlesToRoll.empty()) return std::nullopt;
    return Instance()->bossTitlesToRoll.front();
}

std::optional<std::string> CassettePlayer::TakeBossTitle() {
    return UseAndReady() ? TakeFirst(Instance()->bossTitlesToRoll) : std::nullopt;
}

std::optional<int> CassettePlayer::TakePrebossHP() {
    return UseAndReady() ? TakeFirst(Instance()->prebossHPs) : std::nullopt;
}

// Returns a queue that has at least one node, or nullptr after asking for the replay to be
// removed. The queue still belongs to this object, and the caller pops from it.
std::deque<int>* CassettePlayer::TargetsOfThisRound() {
    if (!legacyBossTargets.empty()) return &legacyBossTargets;
    // Use the round, not a count of the bosses that asked for a target: many never do, and some come in pairs.
    const int round = GameControl::IsCoopMode() ? coopBossRound : SpawnManager::GetBossRound();
    if (round < 0 || round >= std::ssize(bossTargets)) {
        engine::Log::Warning("_bossRound out of range");
        AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::RecordingDidntGetToThisBossRound);
        return nullptr;
    }
    if (!bossTargets[round].empty()) return &bossTargets[round];
    engine::Log::Warning("No bossTargetNodes left - Ignoring shot..");
    AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::NoBossTargetsToDequeue);
    return nullptr;
}

Unit* CassettePlayer::DequeueNextBossTarget() {
    std::deque<int>* nodes = UseAndReady() ? Instance()->TargetsOfThisRound() : nullptr;
    if (nodes == nullptr) return nullptr;
    UnitTower* tower = ReplayedBoard::TowerOn(nodes->front());
    // A node without a tower stays at the front, so the next call tries it again.
    if (tower != nullptr) nodes->pop_front();
    else engine::Log::Info("No tower found at node {}", nodes->front());
    return tower;
}
