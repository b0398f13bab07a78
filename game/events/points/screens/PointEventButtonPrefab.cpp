/*
 * Draws the running point event on the events page and supplies the number of waiting rewards to
 * the page's badge. Each drawing starts from a fresh PointEventInfoHandler, so the button holds no
 * state of its own and can be redrawn whenever the player's record announces a change. It listens
 * for that only while enabled, and enabling draws once to catch up on changes missed before.
 */
#include "engine/ui/widgets/Slider.h"
#include "game/core/time/Calendar.h"
#include "game/events/points/screens/PointEventController.h"
#include "game/events/points/screens/PointEventRewardPrefab.h"
#include "game/events/special/screens/EventTexts.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

/// The point event on the events page: its picture, the progress to the next reward, and a mark if a reward is waiting.
class PointEventButtonPrefab : public engine::Component {
public:
    void OnEnable() override {
        UserData::OnPointEventChange.Subscribe(this, &PointEventButtonPrefab::Show);
        Show();
    }
    void OnDisable() override { UserData::OnPointEventChange.Unsubscribe(this); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("OnButtonClick", this, &PointEventButtonPrefab::OnButtonClick);
    }

private:
    void OnButtonClick() { StandardUIController::Instance()->OpenWindow(PointEventController::layout); }

    void Show() {
        const auto event = PointEventInfoHandler::Active();
        if (!event) return;
        const Parts parts(*object);
        parts.Picture("Banner/Picture", event->BannerSprite());
        parts.Text("Banner/Title", LocText::Final(event->Info().Title()));
        // The description can contain `<sprite=n>`, so its label needs the event's own icons.
        parts.Get<LocalizedTMPro>("Banner/Text").icons = event->TextIcons();
        parts.Text("Banner/Text", LocText::Final(event->Info().EventDescription()));
        EventTexts::CountToEnd(parts.Get<CountdownLabel>("Banner/Ends/Time"), event->Info().eventEndTimeTicks);
        parts.Picture("Progress/Icon", event->IconSprite());
        parts["Progress/Claim"].SetActive(event->IsRewardAvailable());
        // Claim and Next exclude each other, and both are hidden once all rewards are reached and
        // claimed.
        parts["Progress/Next"].SetActive(!event->IsRewardAvailable() && !event->HasCompletedEvent());
        SetNextRewardProgress(*event);
    }

    // Fills the bar with the way from the last reached reward to the next, not with the way from
    // zero. With rewards at 100 and 250 and 160 points, the bar shows (160 - 100) / (250 - 100) =
    // 0.4 and the label 160/250.
    void SetNextRewardProgress(const PointEventInfoHandler& event) {
        const Parts parts(*object, "Progress");
        engine::Slider& bar = parts.Get<engine::Slider>("Bar");
        const PointEventRewardInfo* next = event.NextReward();
        if (next == nullptr) {
            bar.SetValue(1);
            return parts.Text("Bar/Label", "txtEventComplete");
        }
        // Before the first reward the index is -1, so the way starts at 0. The lower limit of 1
        // for the divisor rules out a division by zero.
        const int highest = event.HighestRewardIndex(), from = highest < 0 ? 0 : event.Rewards()[highest].points;
        bar.SetValue(static_cast<float>(event.Points() - from) / static_cast<float>(std::max(next->points - from, 1)));
        parts.Text("Bar/Label", LocText::Final(fmt::format("{}/{}", event.Points(), next->points)));
        parts.Get<PointEventRewardPrefab>("Next").SetRewardInfo(event, highest + 1);
    }
};

static const engine::Registered<PointEventButtonPrefab> registeredPointEventButtonPrefab;

// Returns 0 without an event, so the badge disappears when the event ends.
static int CountWaitingPointRewards() {
    const auto event = PointEventInfoHandler::Active();
    return event ? event->WaitingRewards() : 0;
}

// The new day is needed beside the record's changes, because an event can start or end while the
// record stays the same.
static const BadgeSource pointRewardsWait(NotifyOption::Events, BadgeKind::Claim, &CountWaitingPointRewards,
                                          UserData::OnPointEventChange, Calendar::onNewDay);
