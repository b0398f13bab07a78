/*
 * Lets testers play through the daily challenge without a real puzzle. `OpenCalendar` starts the
 * controller with a host whose Play and Check lead to this window. Each button here changes the
 * stored state through the controller and then calls `Refresh`, which reads everything back and
 * redraws the day, the rankings, the tournament panel and the medals. The window keeps no progress
 * of its own, so what it shows is what was stored.
 */
#include "game/challenge/screens/ChallengeTestWindow.h"

#include "engine/text/Look.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/challenge/DailyChallengeController.h"
#include "game/challenge/IDailyChallengeCallbacks.h"
#include "game/challenge/screens/CalendarRankingPanel.h"
#include "game/challenge/screens/CalendarScreen.h"
#include "game/challenge/screens/CollectionWindowScreen.h"
#include "game/challenge/screens/TournamentManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

const engine::Registered<ChallengeTestWindow> registeredChallengeTestWindow;

constexpr const char* challengeReminders =
    R"({"notificationEnabled": true, "notifications": ["notifChallengeNew", "notifChallengeStreak"]})";

DailyChallengeController& Challenge() { return DailyChallengeController::Instance(); }

/// Only handles Play and Check, because the test window reads the progress itself when it opens.
class TestersChallengeHost : public IDailyChallengeCallbacks {
public:
    void ShowDailyChallenge(bool, const std::string&) override {}
    void DailyChallengeProgressUpdated(const std::string&) override {}
    void OnCloseClicked() override {}
    void OnCheckClicked() override { StandardUIController::Instance()->OpenWindow("challenge/TestWindow"); }

    // Sends the event for the view first, then opens the same window as Check.
    void OnPlayClicked() override {
        PlayerStat start;
        start.gameMode = "daily_challenge";
        start.SendEvent(StatConsts::view);
        OnCheckClicked();
    }
};

} // namespace

// `Init` must come before the window opens, because the calendar passes its first selected day to
// the controller while starting. Each call makes a new host, also when the tester returns from
// this window.
void ChallengeTestWindow::OpenCalendar() {
    Challenge().Init(challengeReminders, std::make_shared<TestersChallengeHost>(), true);
    StandardUIController::Instance()->OpenWindow("challenge/Calendar");
}

void ChallengeTestWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("pages", pages);
    f.Method("SaveProgress", this, &ChallengeTestWindow::SaveProgress);
    f.Method("ClearProgress", this, &ChallengeTestWindow::ClearProgress);
    f.Method("Complete", this, &ChallengeTestWindow::Complete);
    f.Method("CheckForToday", this, &ChallengeTestWindow::CheckForToday);
    f.Method("SaveName", this, &ChallengeTestWindow::SaveName);
    f.Method("BackToCalendar", this, &ChallengeTestWindow::BackToCalendar);
}

// The name is filled in only here and not in `Refresh`, so other buttons don't overwrite a name
// that is still being typed.
void ChallengeTestWindow::OnStart() {
    Parts(*pages).Get<engine::TextInput>("Ranks/Name").SetTextSilently(NbPrefs::GetString(CalendarScreen::KEY_NAME));
    Refresh();
}

void ChallengeTestWindow::SaveProgress() {
    Challenge().SaveCurrentDailyChallengeProgress(Parts(*pages).Get<engine::TextInput>("Day/Progress").Text(), true);
    Refresh();
}

void ChallengeTestWindow::ClearProgress() {
    Challenge().ClearCurrentDailyChallengeProgress();
    Refresh();
}

void ChallengeTestWindow::Complete() {
    Challenge().OnDailyChallengeCompleted(true, true);
    Refresh();
}

void ChallengeTestWindow::CheckForToday() {
    Challenge().CheckForTodaysDailyChallenge();
    Refresh();
}

// An invalid name changes nothing: the stored name stays, and so does the typed text.
void ChallengeTestWindow::SaveName() {
    if (CalendarScreen::SaveName(Parts(*pages).Get<engine::TextInput>("Ranks/Name").Text())) Refresh();
}

void ChallengeTestWindow::BackToCalendar() {
    GetComponent<NbWindow>()->FinishClose();
    OpenCalendar();
}

// A medal outranks stored progress, so a solved day reads "Solved" even if progress text exists.
// The progress field is overwritten with the stored text, which discards typing that wasn't saved.
void ChallengeTestWindow::Refresh() {
    const ChallengeDate date = Challenge().GetCurrentDailyChallengeDate();
    const std::string progress = Challenge().GetTodaysChallenge();
    const bool isSolved = CalendarIOManager::GetDayMedal(date) != 0;
    const Parts day(*pages, "Day");
    day.Text("Date", LocText::Final(Challenge().GetDailyChallengeDateString(true, "Streak", false)));
    day.Text("State", LocText::Final(isSolved ? "Solved" : progress.empty() ? "Not begun" : "Progress is stored"));
    day.Picture("Star", engine::Picture(isSolved ? "Icons/star_full" : "Icons/star_empty"));
    day.Get<engine::TextInput>("Progress").SetTextSilently(progress);
    ShowTournament();
}

void ChallengeTestWindow::ShowTournament() {
    using namespace CalendarIOManager;
    const ChallengeDate date = Challenge().GetCurrentDailyChallengeDate();
    const Tournament months = InitTournament();
    const CalendarInfoData month = GetMonthRankingData(date, months), overall = GetGlobalRankingData(months);
    const std::string name = NbPrefs::GetString(CalendarScreen::KEY_NAME);
    const Parts parts(*pages);
    // The second argument is the number of months that the wins are spread over: 1 here, and the
    // tournament's size for the overall rank. `std::max` turns an empty tournament's 0 into 1.
    parts.Get<CalendarRankingPanel>("Ranks/Month").Show({name, true, RankOf(month.earn, 1), month});
    parts.Get<CalendarRankingPanel>("Ranks/Overall")
        .Show({name, false, RankOf(overall.earn, std::max(static_cast<int>(months.size()), 1)), overall});

    const auto back = [this] { BackToCalendar(); };
    // This window closes before Play is reported, because the host answers by opening the same
    // kind of window again. After `FinishClose`, the lambda no longer uses `this`.
    const auto play = [this] {
        GetComponent<NbWindow>()->FinishClose();
        Challenge().OnPlayClicked();
    };
    // Builds a line with a description on the left and a number on the right. The cup marks the
    // counts of days won, not the streak.
    const auto count = [](const char* what, int number, bool hasCup) {
        return ResultTextLineData{LocText::Final(what), engine::Look::ColorNamed("textSoft"), hasCup,
                                  LocText::Final(std::to_string(number)), engine::Look::ColorNamed("gold")};
    };
    const bool hasMedal = GetDayMedal(date) != 0;
    auto& panel = parts.Get<TournamentManager>("Tournament");
    panel.Init(back, play, hasMedal);
    // Lines are appended, so without this call each refresh would add another four below the old
    // ones.
    panel.OnClearText();
    panel.ShowTextLineData({{LocText::Final(hasMedal ? "This day is solved" : "This day is open")},
                            count("Won this month", DailyChallengeController::GetCompletedDays(date), true),
                            count("Won in the tournament", overall.earn, true),
                            count("Streak", Challenge().GetDailyChallengeWinStreak(), false)});

    parts.Get<CollectionWindowScreen>("Collection")
        .Build("txtChallengeCollection", CollectionWindowScreen::CreateCollectionData(date),
               {{"txtChallengeToCalendar", ResultButtonData::backSkin, back}});
}
