#include "engine/core/Log.h"
#include "game/core/BuiltInContent.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/AuditFields.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/record/fields/EventFields.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "tests/support/GameDriver.h"

#include <benchmark/benchmark.h>

namespace {

/// Returns a game with the record of a player who has played for a year: 200 matches, 100 cards, a claim for each day.
GameDriver& LoadedGame() {
    static GameDriver* game = [] {
        engine::Log::SetLevel(engine::Log::Kind::Error);
        BuiltInContent::Open();
        auto* made = new GameDriver;
        engine::SceneObject* app = engine::SceneObject::Create("App");
        app->AddComponent<SaveFileManager>();
        SaveFileManager::UseConfiguredBackend();
        made->PlayFrames(2);
        UserData& player = *app->AddComponent<UserData>();
        for (int match = 0; match < 200; ++match) {
            std::vector<int> cards;
            for (int i = 0; i < 5; ++i) cards.push_back((match * 5 + i) % 100);
            player.GameEnded(cards, match % 2 == 0);
            player.LogRecording("recording-" + std::to_string(match));
            player.BossResult(match % 12, match % 5, true, 1);
        }
        UserDataInfo& info = player.userDataInfo;
        for (int claim = 0; claim < 365; ++claim) {
            for (auto* claims : {&info.claims.trophyRewardsProgress, &info.pass.battlePassFreeProgress,
                                 &info.pass.battlePassPremiumProgress, &info.claims.dailyCheckInProgress})
                claims->push_back(claim);
            info.events.pointEventProgress["event-" + std::to_string(claim / 7)].push_back(claim);
            info.purchases.purchasedIapItems.push_back("com.korvane.gems." + std::to_string(claim));
        }
        info.audit.previousCardCounts.assign(100, 250);
        info.audit.previousCardLevels.assign(100, 9);
        made->PlayFrames();
        PendingSaves::Finish();
        return made;
    }();
    return *game;
}

void LoadingTheRecord(benchmark::State& state) {
    LoadedGame();
    for (auto _ : state) UserData::Instance()->LoadUserData();
}
BENCHMARK(LoadingTheRecord)->Unit(benchmark::kMicrosecond);

/// Measures the main thread's time for saving a changed record. The disk works in the background.
void SavingTheRecord(benchmark::State& state) {
    LoadedGame();
    for (auto _ : state) {
        UserData::Instance()->AddFreemiumCurrency(1);
        PendingSaves::Flush();
        state.PauseTiming();
        DiskWriter::Finish();
        state.ResumeTiming();
    }
}
BENCHMARK(SavingTheRecord)->Unit(benchmark::kMicrosecond);

void AFrameWithoutAChange(benchmark::State& state) {
    LoadedGame();
    for (auto _ : state) PendingSaves::Flush();
}
BENCHMARK(AFrameWithoutAChange);

void ReadingAPref(benchmark::State& state) {
    LoadedGame();
    const std::string key = "volume";
    NbPrefs::SetInt(key, 7);
    for (auto _ : state) benchmark::DoNotOptimize(NbPrefs::GetInt(key));
}
BENCHMARK(ReadingAPref);

} // namespace
