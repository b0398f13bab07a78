#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/progression/seasons/screens/TrophyResetPopup.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

namespace {

/// Closes all windows that greet the player, and counts them. The player's prefs then say how many starts had no
/// window, one window and so on, and how often each new season was announced.
void CloseAllGreetings(GameDriver& game) {
    int windows = 0;
    bool isNewSeason = false;
    for (game.Wait(3); NbModal::ModalOpen(); game.Wait(1)) {
        ASSERT_LT(++windows, 8) << NbModal::Top()->object->name;
        if (NbModal::Top()->GetComponent<TrophyResetPopup>() != nullptr) {
            isNewSeason = true;
            NbPrefs::Increment<std::int32_t>(fmt::format("told season {}", Seasons::Current()));
        }
        NbModal::Top()->GetComponent<NbWindow>()->FinishClose();
    }
    EXPECT_TRUE(windows < 4 || isNewSeason) << windows << " windows on " << NbGameManager::GetUtcNow().ToText();
    NbPrefs::Increment<std::int32_t>(fmt::format("starts with {}", windows));
}

} // namespace

/// A player with a name starts the game three times a day, for `KORVANE_DAYS` days. A season begins on the third.
TEST(ReturningPlayer, RarelySeesMoreThanOneWindow) {
    const char* wanted = std::getenv("KORVANE_DAYS");
    const int days = wanted != nullptr ? std::atoi(wanted) : 3, starts = 3 * days;
    SavedGame game;
    const engine::DateTime first{game.now};
    game.PlayFromFirstFrame([](GameDriver& played) {
        played.StartGame();
        for (const auto& lesson : {PlayerPrefsHandler::TutorialOneComplete, PlayerPrefsHandler::TutorialTwoComplete,
                                   PlayerPrefsHandler::TutorialThreeComplete})
            lesson.Set(1);
        Player().userDataInfo.identity.firebaseUniqueId = "Marabel";
        Player().SetNickname("Marabel");
        Player().SetTotalTrophyAmount(900);
        played.Wait(1);
    });
    for (int start = 0; start < starts; ++start) {
        game.now = first.AddDays(start / 3).AddHours(1 + 5 * (start % 3)).ticks;
        game.PlayFromFirstFrame([](GameDriver& played) {
            StartupCheck::showsWindows = true;
            played.frameSeconds = 0.1;
            played.StartGame();
            CloseAllGreetings(played);
        });
    }
    game.Play([&](GameDriver&) {
        const auto startsWith = [](int windows) { return NbPrefs::GetInt(fmt::format("starts with {}", windows)); };
        for (int windows = 0; windows < 5; ++windows)
            std::cout << startsWith(windows) << " starts with " << windows << " windows" << std::endl;
        EXPECT_GT(startsWith(1), 0); // the daily check-in opens a window
        EXPECT_GE(startsWith(0) + startsWith(1), starts * 3 / 4);
        ASSERT_GT(Seasons::Current(), Seasons::Of(first));
        for (int season = Seasons::Of(first) + 1; season <= Seasons::Current(); ++season)
            EXPECT_EQ(NbPrefs::GetInt(fmt::format("told season {}", season)), 1) << season;
    });
}
