#include "engine/ui/widgets/TextInput.h"
#include "game/core/testers/Option.h"
#include "game/rush/NbRushModeController.h"
#include "game/rush/RushModePrefs.h"
#include "game/rush/RushSettings.h"
#include "game/rush/screens/RushmodePopup.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/PlayerRow.h"
#include "game/ui/shell/StandardUIController.h"

#include <charconv>
#include <cmath>

/// Lets testers try rush mode, which nothing else starts. They set the level and the score by hand, and get no rewards.
class RushTestWindow : public engine::Component {
public:
    static void Open() {
        RushSettings::rushModeConfig = RushSettings::BuiltInConfig(true);
        if (!NbRushModeController::Available())
            engine::SceneObject::Create("RushMode")->AddComponent<NbRushModeController>();
        StandardUIController::Instance()->OpenWindow("rush/TestWindow");
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("content", content)("level", level);
        f.Method("OfferRush", this, &RushTestWindow::OfferRush).Method("Score", this, &RushTestWindow::Score);
        f.Method("TogglePause", this, &RushTestWindow::TogglePause);
    }

    void OnStart() override {
        if (!NbRushModeController::Available()) return;
        const auto refresh = [this](auto&&...) { Refresh(); };
        NbRushModeController::OnRushModeRemainingTimeUpdated.Subscribe(this, refresh);
        NbRushModeController::OnRushModeWindowTimeUpdated.Subscribe(this, refresh);
        NbRushModeController::OnRushCooldownTimeUpdated.Subscribe(this, refresh);
        NbRushModeController::OnRushModeStarted.Subscribe(this, refresh);
        NbRushModeController::OnRushModeEnds.Subscribe(this, refresh);
        RushmodePopup::OnRushModeStart.Subscribe(this, [] { Rush().StartRushMode(); });
        level->SetTextSilently(std::to_string(RushModePrefs::CurrentGameLevel.Get()));
        level->onChanged.Subscribe(this, &RushTestWindow::SetLevel);
        Refresh();
    }

private:
    static NbRushModeController& Rush() { return *NbRushModeController::Instance(); }

    void OfferRush() {
        engine::SceneObject* popup = StandardUIController::Instance()->OpenWindow("rush/StartPopup");
        popup->GetComponent<RushmodePopup>()->Show(Rush().CurrentRushGame().value_or(RushModeConfig()));
    }

    void Score(int points) {
        Rush().OnRushScored(points);
        Refresh();
    }

    void TogglePause() {
        if (Rush().IsRushGamePaused()) Rush().ResumeRushGame();
        else Rush().PauseRushGame();
        Refresh();
    }

    void SetLevel(const std::string& digits) {
        int number = 0;
        std::from_chars(digits.data(), digits.data() + digits.size(), number);
        Rush().SetCurrentLevel(number);
        Refresh();
    }

    static std::string PhaseText() {
        const NbRushModeController& rush = Rush();
        const auto seconds = [](double left) { return std::llround(std::max(left, 0.0)); };
        if (!rush.Ready()) return "Switched off";
        if (!rush.RushEnabled()) return fmt::format("From level {}", rush.CurrentRushGame()->StartingLevel);
        if (rush.IsRushGamePaused()) return "Paused";
        if (rush.HasRushModeStarted()) return fmt::format("Rush: {} s", seconds(rush.RushModeTimeLeft()));
        if (rush.HasRushModeWindowCountdownStarted())
            return fmt::format("Window open: {} s", seconds(rush.RushWindowTimeLeft()));
        return fmt::format("Cooldown: {} s", seconds(rush.RushModeCooldown()));
    }

    static std::string StandingText() {
        const NbRushModeController& rush = Rush();
        if (RushModePrefs::PlayerReward.Get().empty()) return "No rush yet";
        const bool runs = rush.HasRushModeStarted();
        const RushModeConfig::Reward reward = runs ? rush.GetPlayerReward() : rush.RedeemRushRewards();
        return fmt::format("{} {} with {} points among {} rivals\n{}: {}", runs ? "Rank" : "Final rank",
                           (runs ? rush.GetPlayerRank() : rush.GetPlayerFinalRank()) + 1, rush.LatestRushScore(),
                           LeaderboardBotHandler::Instance().BotList().size(), runs ? "Would earn" : "Reward",
                           reward.amount == 0 ? "nothing" : fmt::format("{} {}", reward.amount, reward.type));
    }

    void Refresh() {
        const Parts parts(*content);
        parts.Text("Phase", LocText::Final(PhaseText()));
        parts.Text("Standing", LocText::Final(StandingText()));
        parts.Text("Actions/Pause/Label", LocText::Final(Rush().IsRushGamePaused() ? "Resume" : "Pause"));
        parts.Get<engine::Control>("Offer").SetInteractable(Rush().RushEnabled() && !Rush().HasRushModeStarted());
        ShowRanking(parts["Ranking"].Children());
    }

    /// Shows the leader, and then the ranks around the tester.
    static void ShowRanking(std::span<engine::SceneObject* const> rows) {
        const auto all = Rush().GetLeaderBoardData("You");
        const int listed = static_cast<int>(all.size()), rowCount = static_cast<int>(rows.size());
        const int skipped = std::clamp(Rush().GetPlayerRank() - rowCount / 2, 0, std::max(listed - rowCount, 0));
        for (int row = 0; row < rowCount; ++row) {
            const int rank = row == 0 ? 0 : skipped + row;
            rows[row]->SetActive(rank < listed);
            if (rank >= listed) continue;
            const LeaderboardBotHandler::BotInfo& entry = all[rank];
            rows[row]->GetComponent<PlayerRow>()->Show(
                {.name = entry.botname,
                 .avatar = entry.botRank % avatarCount,
                 .rank = rank + 1,
                 .score = static_cast<int>(std::clamp(entry.botScore, 0.f, 1e9f)),
                 .scoreIcon = "Icons/star_full",
                 .isSelf = entry.isPlayer});
        }
    }

    static constexpr int avatarCount = 12;

    engine::Ref<engine::SceneObject> content;
    engine::Ref<engine::TextInput> level;
};

static const engine::Registered<RushTestWindow> registeredRushTestWindow;
/// Logs other values of the controller: the rewards, and whether to show an ad or a button.
static void LogRushAnswers() {
    const NbRushModeController& rush = *NbRushModeController::Instance();
    const RushModeConfig::Reward others = rush.GetDefaultReward();
    engine::Log::Info("Rewards for {} ranks, {} {} for all others; an ad after a won game: {}; a button during the "
                      "cooldown: {}",
                      rush.GetRewards().size(), others.amount, others.type, rush.ShouldShowInterstitialOnWin(),
                      rush.ShouldShowRushButtonDuringCooldown());
}
static const testers::Action rushAnswersAction{
    "Rush Mode", "LogRushAnswers", &LogRushAnswers, {.sort = 1, .needs = &NbRushModeController::Available}};

static const testers::Action rushModeAction{
    "Rush Mode",
    "RushMode",
    &RushTestWindow::Open,
    {.label = "Rush mode", .needs = &StandardUIController::MainMenuActive, .closes = true}};
