/*
 * Records the player's side of a match and uploads it when the match ends. `OnStart` fills in the
 * metadata that is known from the beginning. After that, game events and `RecordAction` pass their
 * actions as text to `Write`, which sorts them into boss values and timed records. `SaveGame` lets
 * `Finish` complete a copy with the result and path, then hands it to `CassetteFirebase`.
 * `ShouldRecord` guards both the writing and the saving.
 */
#include "game/opponents/recordings/CassetteRecorder.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/opponents/CassetteController.h"
#include "game/opponents/library/CassetteFirebase.h"
#include "game/persistence/record/UserData.h"

using namespace TDCore;

static const engine::Registered<CassetteRecorder> registeredCassetteRecorder;

namespace {

// A reference, so reads during the match see its current state.
const MatchDescription& match = GameController::match;

// Draws 8 of 36 letters and digits, about 2.8 trillion combinations, which keeps apart the paths
// of recordings that are otherwise alike. `IsPlainName` accepts all of these characters.
std::string DrawUuid() {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyz0123456789";
    std::string uuid(8, ' ');
    for (char& letter : uuid) letter = letters[NbRandom::Next(static_cast<int>(letters.size()))];
    return uuid;
}

// 0 means no further demand, which leaves `minWaveToSave` as the limit in `SaveGame`.
int WavesNeeded() {
    if (!NbGameManager::settings.onlyFaceUserCassettes) return 0;
    const auto& config = CassetteController::Instance().userCassetteConfig;
    return config ? config->GetWavesReachedToRecord(GameController::GetGameMode()) : 0;
}

} // namespace

void CassetteRecorder::OnCreate() {
    SceneSingleton::OnCreate();
    onNewWaveE.Subscribe(this, [this](int) { SaveBoardState(); });
    // The title takes the same way as other actions, as text with a prefix that `Write`
    // recognizes. It also opens the round that later boss targets belong to.
    onCloseNextBossWindowE.Subscribe(this,
                                     [this](int, const Boss& boss) { Write("Boss roll:" + boss.GetRecordingTitle()); });
    onGameOverE.Subscribe(this, &CassetteRecorder::SaveGame);
}

void CassetteRecorder::OnStart() {
    // The flag blocks later writes and the upload. The metadata below is still filled in.
    if (GameController::CountsForPlayer() && MatchSetup::wasOverridden) abortRecording = true;
    CassetteMetadata& about = cassette.metadata;
    about.player_name = match.player.name;
    about.trophies = match.player.trophies;
    // These are seen from the recorded player's side. In a replay, `SetRecording` gives
    // `critical_mul` to the opponent.
    about.critical_mul = match.player.critMultiplier;
    about.opp_critical_mul = match.opponent.critMultiplier;
    about.arena = SpawnManager::SyncedArena();
    about.game_type = GameController::GetGameMode();
    about.userRecording = GameController::CountsForPlayer();
    about.user_cassettes_only_mode = NbGameManager::settings.onlyFaceUserCassettes;
    about.pinch = match.pinchRecordingMode;
    about.version = CassetteShelf::Version();
    about.recording_time = NbGameManager::GetUtcNowTicks();
    // If the deck is shorter than the arrays, the remaining slots keep their default cards.
    for (std::size_t slot = 0; slot < std::min(about.CardIds.size(), match.player.deck.size()); ++slot) {
        const MatchCard& card = match.player.deck[slot];
        about.CardIds[slot] = card.id;
        about.CardLevels[slot] = card.level;
        about.CardPerks[slot] = card.skill;
        if (const UnitTower* tower = Tower_DB::GetByPlayerInfoStaticID(card.id))
            about.CardNames[slot] = tower->unitName;
    }
}

// ---------------------------------------------------------------- during the match

void CassetteRecorder::RecordAction(std::string_view action) {
    // Listeners hear of the action even when no recorder exists or recording has stopped.
    onActionE(action);
    if (Available()) Instance()->Write(action);
}

void CassetteRecorder::AbortRecording() {
    if (Available()) Instance()->abortRecording = true;
}

// Asked again for each write and once more at the end, so the answer can change during a match. A
// distance equal to the setting already counts as too close.
bool CassetteRecorder::ShouldRecord() const {
    return !abortRecording && SpawnManager::Available() &&
           SpawnManager::Instance()->clock.ClosestOppCreepDist > NbGameManager::settings.maxDistToEndToRecord;
}

void CassetteRecorder::Write(std::string_view action) {
    auto& rounds = cassette.bossTargetsV2;
    // There is room for 7 bosses. Once the seventh has been rolled, nothing more is written, which
    // also keeps the index into `Bosses` below within 0 to 6.
    if (!ShouldRecord() || rounds.size() == CassetteMetadata::maxBosses) return;
    const GameControl& control = *GameControl::Instance();
    if (action.starts_with("Refill:")) {
        // A dropped refill doesn't move `lastRefillTime`, so a steady stream still leaves one
        // record per interval.
        if (control.totalGameTime < lastRefillTime + secondsBetweenRefills) return;
        lastRefillTime = control.totalGameTime;
    }

    // "Boss roll:Golem" gives "Golem". Without a colon, `find` returns `npos`, which wraps to 0
    // when 1 is added, so the payload is the whole action.
    const std::string_view payload = action.substr(action.find(':') + 1);
    if (action.starts_with("Boss roll:")) {
        // The title is stored before the round is added, so both get the same index: the first
        // boss has title 0 and target list 0.
        cassette.metadata.Bosses[rounds.size()] = payload;
        rounds.emplace_back();
    } else if (action.starts_with("Preboss HP:")) {
        cassette.prebossHPs.push_back(static_cast<int>(engine::text::ParseInt(payload)));
    } else if (action.starts_with("Boss target node:")) {
        // A target before the first boss roll has no round to go to and is dropped.
        if (!rounds.empty()) rounds.back().push_back(static_cast<int>(engine::text::ParseInt(payload)));
    } else {
        // Hundredths of a second are enough to tell steps apart, and keep lines short.
        const float seconds = std::round(control.timeSinceWaveStart * 100) / 100;
        // Actions at 12.346 and 12.352 seconds both get 12.35, so `CassettePlayer::Play` performs
        // them as one step. The action is copied, since the view may not outlive the call.
        cassette.records.push_back({SpawnManager::GetCurrentWaveIndex(), seconds, std::string(action)});
    }
}

// Runs at each new wave and writes the upgrade level of every deck card that has a tower, as in
// "Save perks:a=2,b=0".
void CassetteRecorder::SaveBoardState() {
    std::vector<std::string> upgrades;
    for (const MatchCard& card : match.player.deck)
        if (const UnitTower* tower = Tower_DB::GetByPlayerInfoStaticID(card.id))
            upgrades.push_back(fmt::format("{}={}", tower->prefabID, TowerUpgrades::Level(true, tower->prefabID)));
    Write(fmt::format("Save perks:{}", fmt::join(upgrades, ",")));
}

// ---------------------------------------------------------------- the end

Cassette CassetteRecorder::Finish(MatchResult result, const std::string& uuid) const {
    Cassette finished = cassette;
    CassetteMetadata& about = finished.metadata;
    about.wave_reached = SpawnManager::GetCurrentWaveIndex();
    // The result's number picks the word, so this order must follow the values of `MatchResult`.
    // `at` throws for a number outside the list.
    about.result = std::array{"None", "Win", "Lose", "Draw"}.at(static_cast<std::size_t>(result));
    about.uuid = uuid;
    about.last_played = NbGameManager::GetUtcNowTicks();
    // Must come after the wave, result and uuid are set, because the path contains them.
    about.path = about.MakePath();
    return finished;
}

void CassetteRecorder::SaveGame(MatchResult result) {
    const int wave = SpawnManager::GetCurrentWaveIndex();
    if (!GameController::CountsForPlayer() || GameController::IsTutorialGame() || wave < minWaveToSave) return;
    engine::Log::Warning("Saving cassette if ClosestOppCreepDist {} > NbGameManager.Instance.MaxDistToEndToRecord {}",
                         SpawnManager::Instance()->clock.ClosestOppCreepDist,
                         NbGameManager::settings.maxDistToEndToRecord);
    // A match that ends with the creeps too close isn't saved, even if its earlier actions were
    // recorded.
    const bool saves = ShouldRecord() && wave >= WavesNeeded();
    engine::Log::Info("Saving cassette recording? {}", Text(saves));
    if (!saves) return;
    const Cassette finished = Finish(result, DrawUuid());
    CassetteFirebase::Instance()->AddCassette(finished, CassetteShelf::Of(match));
    UserData::Instance()->LogRecording(finished.metadata.path); // otherwise, renamed players could meet themselves
    if (!keepsLocalCopies) return;
    // The uuid names both local files: the text has no extension, and the metadata goes next to it
    // as JSON in ".meta".
    const auto file = engine::Folders::Data() / "recordings" / finished.metadata.uuid;
    engine::WriteFile(file, finished.GenerateRecordingContent());
    engine::WriteFile(file.string() + ".meta", engine::ToJson(finished.metadata));
}
