#include "engine/core/Random.h"
#include "game/ads/screens/AdOffer.h"
#include "game/cinema/AdCinema.h"
#include "game/cinema/CinemaPrize.h"
#include "game/persistence/PendingSaves.h"
#include "services/ads/AdMediation.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/Ads.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>

namespace {

constexpr int coinsOfThePrize = 300;

/// Counts what the killed games have done, in memory that outlives them.
struct CinemaWitness {
    std::atomic<int> adsWatched = 0;
    std::atomic<int> storedReveals = 0; ///< Revealed prizes that are known to be on the disk.
};

// Returns how many prizes were revealed, and checks that the coins match. In each round, the first curtain of the same
// path is opened and its coins are claimed. The test counts the finished rounds in `cinemaPathsRemaining`, because that
// is saved together with the path.
int CountReveals() {
    const CinemaFields& cinema = Player().userDataInfo.cinema;
    const CinemaEntry& slot = cinema.cinemaEntries.at(0);
    EXPECT_EQ(Player().FreemiumCurrency(), (cinema.cinemaPathsRemaining + (slot.Claimed ? 1 : 0)) * coinsOfThePrize);
    return cinema.cinemaPathsRemaining + (CinemaPrize::IsHidden(slot) ? 0 : 1);
}

[[noreturn]] void PlayCinemaUntilKilled(GameDriver& game, CinemaWitness& witness, int framesToLive) {
    engine::Subscriber listener;
    services::AdMediation::Instance().onReward.Subscribe(&listener,
                                                         [&](const services::AdInfo&) { ++witness.adsWatched; });
    game.frameSeconds = 2;
    for (int frame = 0; frame < framesToLive; ++frame) {
        if (AdCinema::UserEntries()[0].Claimed) {
            ++Player().userDataInfo.cinema.cinemaPathsRemaining;
            AdCinema::SetPath(101, CinemaTheme::Generic);
        } else if (!AdCinema::ClaimEntry(0) && AdOffer::IsReady()) {
            AdOffer::Play("ad_cinema", [ticket = AdCinema::TicketFor(0)](bool isRewarded) {
                if (isRewarded) AdCinema::UnlockEntry(ticket);
            });
        }
        game.PlayFrames();
        if (frame % 3 == 0 && PendingSaves::Finish()) witness.storedReveals = CountReveals();
    }
    raise(SIGKILL);
    std::abort();
}

// `KORVANE_KILLS` sets the number of kills.
TEST(CinemaKills, PrizesAreNeitherLostNorPaidTwice) {
    const int kills = RepeatCount("KORVANE_KILLS", 6);
    void* shared = mmap(nullptr, sizeof(CinemaWitness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    CinemaWitness& witness = *new (shared) CinemaWitness;

    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        Player().SetFreemiumCurrency(0);
        AdCinema::SetPath(101, CinemaTheme::Generic);
    });
    engine::Random random(RepeatCount("KORVANE_SEED", 3));
    for (int kill = 0; kill <= kills; ++kill) { // the last start only checks
        const int frames = kill == kills ? 0 : random.Range(1, 40), flush = random.Range(1, 24);
        const pid_t process = saved.Start([&](GameDriver& game) {
            game.StartGame();
            EXPECT_GE(CountReveals(), witness.storedReveals);
            EXPECT_LE(CountReveals(), witness.adsWatched);
            if (testing::Test::HasFailure()) return;
            if (kill % 2 == 0) ForgetfulDisk::KillBeforeFlush(flush);
            PlayCinemaUntilKilled(game, witness, frames);
        });
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "start " << kill << " failed, see above";
    }
    std::cout << kills << " kills, " << witness.adsWatched << " ads, " << witness.storedReveals << " prizes\n";
    EXPECT_GT(witness.storedReveals, 0);
}

} // namespace
