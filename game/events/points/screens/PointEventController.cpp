/*
 * Runs the point event's window and decides when it opens by itself. The startup check queues the
 * window as a popup if a reward is waiting and it hasn't surfaced in this session. On start, the
 * window takes one handler of the active event and keeps it. It builds a row for each reward, then
 * fills the rows and moves the track to the player's points. Later changes to the record only
 * refill the rows and set the progress, because the rows themselves stay the same.
 */
#include "game/events/points/screens/PointEventController.h"

#include "engine/ui/layout/LayoutQueue.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/chests/ChestType.h"
#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/events/points/screens/PointEventRewardPrefab.h"
#include "game/events/special/screens/EventTexts.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

namespace {

const engine::Registered<PointEventController> registeredPointEventController;

void CheckPointEvent() {
    const auto event = PointEventInfoHandler::Active();
    if (Session::SurfacedPointEvent || !event || !event->IsRewardAvailable()) return;
    PointEventController::Surface();
}

const StartupCheck pointEventCheck{StartupCheck::Step::PointEvent, &CheckPointEvent};

// Chests are named by their type and other rewards by their look. A negative id together with a
// rarity stands for a random card, whose look's name is put into a general text. A reward without
// a look gets an empty name.
LocText NameOfPointReward(const RewardLine& reward) {
    if (reward.Is("Chest"))
        return LocText::Final(Chests::GetChestNameFromType(Chests::ParseChestType(reward.rewardId).value()));
    const auto look = RewardLook::Of(reward);
    const bool isRandomCard = look && !look->rarity.empty() && reward.Id() < 0;
    return isRandomCard ? LocText("txtRoadRandomCard", {look->name.Get()}) : look ? look->name : LocText();
}

} // namespace

void PointEventController::Surface() {
    // The session's flag is set when the popup opens and not when it is queued, so a popup that
    // never gets its turn doesn't count as surfaced.
    PopupManager::Show(PopupType::PointEvent, PopupManager::Popup{[] {
                           Session::SurfacedPointEvent = true;
                           StandardUIController::Instance()->OpenWindow(layout);
                       }});
}

void PointEventController::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("track", track);
}

// The order matters: ShowRewards needs the rows that PopulateContainer adds, and the layout is
// arranged before SetAllRewardsProgress scrolls along it.
void PointEventController::OnStart() {
    event = PointEventInfoHandler::Active();
    // The event can end between the request for the window and its start. The other methods use
    // the event without checking it, so nothing may run past this point without one.
    if (!event) return engine::Destroy(object);
    SetDisplayInfo();
    PopulateContainer();
    ShowRewards();
    engine::LayoutQueue::ArrangeNow(*object);
    SetAllRewardsProgress();
    // Marks the points as seen, so that the events tab doesn't show its effect for them later.
    event->SetLastPoints(event->Points());
    SendEventOpenEvent();
    UserData::OnPointEventChange.Subscribe(this, [this] {
        // A fill that is still running would overwrite the new progress with its older target, so
        // it is stopped first.
        filling.Kill();
        ShowRewards();
        track->SetProgress(static_cast<float>(event->Points()));
    });
}

void PointEventController::SetDisplayInfo() {
    const Parts frame(*object, "Frame");
    frame.Text("Head/Title", LocText::Final(event->Info().Title()));
    frame.Picture("Banner/Picture", event->BannerSprite());
    frame.Get<LocalizedTMPro>("Banner/Text").icons = event->TextIcons();
    frame.Text("Banner/Text", LocText::Final(event->Info().EventDescription()));
    frame.Text("Footer/Summary", event->RewardSummary());
    Parts(*track->object).Picture("Way/Marker/Icon", event->IconSprite());

    CountdownLabel& ends = frame.Get<CountdownLabel>("Banner/Ends/Time");
    EventTexts::CountToEnd(ends, event->Info().eventEndTimeTicks);
    // Closes the window at the end of the event, because the kept handler would go on showing it.
    ends.onEnded.Subscribe(this, [this] { CloseWindow(); });
}

// Adds the parts of each row that don't change with the player's progress. Steps are added in the
// order of Rewards(), and ShowRewards relies on that when it counts them from 0.
void PointEventController::PopulateContainer() {
    const engine::IconSheet icons = event->TextIcons();
    for (const PointEventRewardInfo& reward : event->Rewards()) {
        const LocText needed =
            reward.points < 1 ? LocText("txtPointRewardFree") : LocText::Final(std::to_string(reward.points));
        const Parts row(track->Row(track->AddStep(static_cast<float>(reward.points), needed)));
        row.Text("Title", NameOfPointReward(reward));
        row.Get<LocalizedTMPro>("Text").icons = icons;
    }
}

// Fills the parts that depend on points and claims, and can be repeated at any time after
// PopulateContainer. A claimed reward has no text, a reached one says that it waits, and others
// tell the missing points: a reward at 250 shows 90 to a player with 160.
void PointEventController::ShowRewards() {
    for (int step = 0; const PointEventRewardInfo& reward : event->Rewards()) {
        const Parts row(track->Row(step));
        row.Get<PointEventRewardPrefab>("Lane0/Tile").SetRewardInfo(*event, step++);
        row.Text("Text", event->IsClaimed(reward) ? LocText()
                         : event->IsWaiting(reward)
                             ? LocText("txtPointRewardWaits")
                             : LocText("txtPointsToGo", {std::to_string(reward.points - event->Points())}));
    }
    Parts(*track->object).Text("Way/Marker/Count/Label", LocText::Final(std::to_string(event->Points())));
}

// Starts the track at the last reached reward and fills it up to the current points, so that the
// player sees the progress since that reward. If none is reached, it starts at 0.
void PointEventController::SetAllRewardsProgress() {
    const int highest = event->HighestRewardIndex();
    const int from = highest < 0 ? 0 : event->Rewards()[highest].points;
    track->SetProgress(static_cast<float>(from));
    filling = engine::Tween::Start(this, engine::Count(from, event->Points(), 1, [this](double points) {
                                       track->SetProgress(static_cast<float>(points));
                                   }));
    // Jumping close by first keeps the glide short on a long track: if the last reached reward has
    // index 5, the view jumps to 3 and glides to 5.
    track->JumpTo(static_cast<float>(highest - 2));
    track->GlideTo(static_cast<float>(highest));
}

void PointEventController::SendEventOpenEvent() const {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = "point_event";
    // The stat's general fields carry other values here: gameMode holds the index of the last
    // reached reward, -1 if there is none, and price holds the arena.
    stat.gameMode = std::to_string(event->HighestRewardIndex());
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::tutorialComplete);
}
