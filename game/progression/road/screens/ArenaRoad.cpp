/*
 * Runs the trophy road's window. OnCreate builds one row for each step of the road and hands it
 * its data, and OnStart fills in what depends on the player, then glides the track to where they
 * stand. After that, a trophy change or a claim goes through UpdateRoad, which refreshes the rows,
 * both progress bars and the footer from the same `road` object. The footer's button claims
 * rewards while some are waiting and otherwise closes the window and raises `onPlay`.
 */
#include "game/progression/road/screens/ArenaRoad.h"

#include "engine/assets/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/road/screens/ArenaRoadSection.h"
#include "game/progression/road/screens/RoadTexts.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/MenuTutorialInterface.h"

#include <cmath>

static const engine::Registered<ArenaRoad> registeredArenaRoad;

void ArenaRoad::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("track", track).Method("CollectOrPlay", this, &ArenaRoad::CollectOrPlay);
}

void ArenaRoad::OnCreate() {
    NbWindow::OnCreate();
    const Parts parts(*object);
    // The picture set in the layout stays when this arena has no land of its own among the
    // resources.
    const std::string land = "Backgrounds/Lands/land_" + std::to_string(UserData::Instance()->Arena());
    if (engine::Assets::FindResource(land)) parts.Picture("Frame/Backdrop/Picture", engine::Picture(land));

    road = ArenaRoadData::Current();
    // Rows are added in the order of SectionInfos, so an index into `sections` is also an index
    // into the road's steps. UpdateRoad and UpdateFooter rely on that.
    for (const ArenaRoadSectionInfo& step : road.SectionInfos()) {
        const int row = track->AddStep(static_cast<float>(step.trophy), LocText::Final(GroupedText(step.trophy)),
                                       engine::TemplateName(step.IsReward() ? "road/RewardRow" : "road/ArenaRow"));
        sections.emplace_back(track->Row(row).GetComponent<ArenaRoadSection>());
        sections.back()->SetSectionInfo(step, *this);
    }
    // The flag is static and outlives the window, so OnDisable has to clear it again.
    CollectRewardsParticles::skipParticles = true; // the window covers the header
}

void ArenaRoad::OnStart() {
    UserData::OnTrophyChange.Subscribe(this, [this] {
        UpdateRoad();
        ScrollToHighestRewardLevel();
    });
    // Must run before the layout and the jump: it switches the banner on or off and sets the
    // progress that ReachedPlace reads.
    UpdateRoad();
    engine::LayoutQueue::ArrangeNow(*object); // the banner takes space from the track
    // Scroll in from below, where the player came from.
    track->JumpTo(ReachedPlace() - 3);
    ScrollToHighestRewardLevel();
    // The hook is static and is not removed when the window goes away. It therefore holds a Ref
    // and answers nullptr once the window is gone.
    MenuTutorialInterface::findRoadReward = [self = engine::Ref(this)](int uniqueId) -> engine::SceneObject* {
        const ArenaRoadSection* section = self ? self->FindReward(uniqueId) : nullptr;
        return section != nullptr ? section->object->Find("Lane0") : nullptr;
    };
    onOpened();
}

void ArenaRoad::OnDisable() {
    NbWindow::OnDisable();
    CollectRewardsParticles::skipParticles = false;
}

ArenaRoadSection* ArenaRoad::FindReward(int uniqueId) const {
    // Rows of arenas report -1, so the search relies on rewards having other IDs.
    for (const auto& section : sections)
        if (section->GetRewardUniqueID() == uniqueId) return section.Get();
    return nullptr;
}

// ---------------------------------------------------------------- what it shows

void ArenaRoad::UpdateRoad() {
    // When the player has reached the last step, `next` equals the number of rows and no row is
    // marked as the next one.
    const int next = road.GetHighestRewardLevel() + 1;
    for (int step = 0; step < std::ssize(sections); ++step) sections[step]->UpdateDisplay(step == next);
    Parts(*object)["Frame/Banner"].SetActive(UserData::Instance()->TotalTrophies() > SeasonRollover::trophyResetLevel);
    UpdateProgressBar();
    UpdateUpgradeBar();
    UpdateFooter();
}

void ArenaRoad::UpdateProgressBar() {
    const int trophies = UserData::Instance()->TotalTrophies();
    track->SetProgress(static_cast<float>(trophies));
    Parts(*track->object).Text("Way/Marker/Count/Label", LocText::Final(GroupedText(trophies)));
}

// Converts critical damage to a position counted in steps, to compare it with the track's
// progress. If step 4 requires 20% and step 5 requires 30%, a player with 25% is at 4 + 5/10 =
// 4.5. Before the first step, `level` is -1 and the count starts at 0%, so 5% of a required 10%
// gives -0.5.
float ArenaRoad::UpgradePlace() const {
    const auto steps = road.SectionInfos();
    const int level = road.GetHighestUpgradeRewardLevel();
    // There is no step after the last one to measure against, so the position stays on it. This
    // also keeps `steps[level + 1]` within bounds.
    if (level + 1 >= std::ssize(steps)) return static_cast<float>(level);
    const int from = level < 0 ? 0 : steps[level].upgradeLevel, to = steps[level + 1].upgradeLevel;
    // Rounded in the same way as the label in UpdateUpgradeBar, so that the bar and the number
    // agree.
    const float percent = std::nearbyint(ArenaRoadData::CritPercentage());
    // Two steps in a row may require the same percentage. The share is then 1, which avoids a
    // division by zero.
    const float share = to > from ? (percent - static_cast<float>(from)) / static_cast<float>(to - from) : 1;
    return static_cast<float>(level) + std::clamp(share, 0.0f, 1.0f);
}

float ArenaRoad::ReachedPlace() const {
    // A step needs both trophies and upgrades, so the lower position counts: 6.2 by trophies and
    // 4.5 by upgrades gives 4.5.
    return ArenaRoadData::UsesUpgradeRoad() ? std::min(track->Progress(), UpgradePlace()) : track->Progress();
}

void ArenaRoad::UpdateUpgradeBar() {
    const Parts way(*track->object, "Way");
    way["UpgradeRail"].SetActive(ArenaRoadData::UsesUpgradeRoad());
    if (!ArenaRoadData::UsesUpgradeRoad()) return;
    way.Get<engine::RectTransform>("UpgradeRail/Fill").Place(1, 0, track->DistanceTo(UpgradePlace()));
    way.Text("UpgradeRail/Fill/Count/Label",
             LocText::Final(fmt::format("{:.0f}%", std::nearbyint(ArenaRoadData::CritPercentage()))));
    // Fade the bar that is ahead, because the other one holds the player back.
    constexpr float faded = 0.2f;
    // If trophies reach step 7 and upgrades only step 5, the trophy bar fades and the upgrade bar
    // stays opaque. At equal levels, neither fades.
    const int byTrophies = road.GetHighestTrophyRewardLevel(), byUpgrades = road.GetHighestUpgradeRewardLevel();
    way.Get<engine::Image>("Rail/Fill").color.a = byUpgrades < byTrophies ? faded : 1;
    way.Get<engine::Image>("UpgradeRail/Fill").color.a = byTrophies < byUpgrades ? faded : 1;
}

void ArenaRoad::UpdateFooter() {
    const Parts footer(*object, "Frame/Footer");
    // The same count drives both buttons, so exactly one of them is active. CollectOrPlay asks for
    // it again when tapped.
    const int waiting = road.UnclaimedRewardsCount(), next = road.GetHighestRewardLevel() + 1;
    footer["Collect"].SetActive(waiting > 0);
    footer["Battle"].SetActive(waiting == 0);
    footer.Picture("Face", engine::Picture(waiting > 0 ? "Faces/guide_cheering" : "Faces/guide"));
    // Waiting rewards take precedence over advice about the next step. The check against the
    // number of steps must come before the lookup, because `next` lies past the end once the road
    // is complete.
    footer.Text("Advice", waiting > 0 ? LocText("txtRoadWaiting", {std::to_string(waiting)})
                          : next < std::ssize(road.SectionInfos()) ? RoadTexts::Advice(road.SectionInfos()[next])
                                                                   : LocText("txtRoadEnd"));
}

void ArenaRoad::ScrollToHighestRewardLevel() {
    constexpr float lookAhead = 0.4f; // what comes next is more interesting than what is behind
    track->GlideTo(ReachedPlace() + lookAhead);
}

// ---------------------------------------------------------------- taps

bool ArenaRoad::OnRewardBtnClicked() {
    // Claiming can run code elsewhere that closes this window. The Ref is tested afterwards so
    // that UpdateRoad doesn't run on a destroyed object.
    const engine::Ref<ArenaRoad> self = this;
    const bool hasClaimed = road.ClaimAll() > 0;
    if (self) UpdateRoad();
    return hasClaimed;
}

void ArenaRoad::CollectOrPlay() {
    if (road.UnclaimedRewardsCount() > 0) {
        OnRewardBtnClicked();
        return;
    }
    // `onPlay` is static, so raising it after closing needs nothing from this window.
    CloseWindow();
    onPlay();
}
