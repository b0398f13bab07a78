#include "game/tutorial/match/screens/TutorialCoach.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/world/Camera.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/screens/hud/UIBuildButton.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/device/AudioManager.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/Spotlight.h"
#include "game/ui/localization/LocalizedTMPro.h"

using namespace TDCore;

static const engine::Registered<TutorialCoach> registeredTutorialCoach;

static constexpr glm::vec2 besideBuildText{170, 0};

void TutorialCoach::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("buildButton", buildButton)("perkButtons", perkButtons)("hammerContainer", hammerContainer);
    f("heartContainer", heartContainer)("opponentHearts", opponentHearts)("playerCorner", playerCorner)("intro", intro);
    f("opponentUI", opponentUI)("playerUI", playerUI)("spotlight", spotlight)("hand", hand)("speakers", speakers);
    f("enemyScreenOverlay", enemyScreenOverlay)("playerScreenOverlay", playerScreenOverlay);
    f("startMark", startMark)("endMark", endMark)("spanMark", spanMark)("damageZoneHighlight", damageZoneHighlight);
    f("spark", spark)("buildTips", buildTips)("mergeTips", mergeTips)("cheer", cheer)("cheerText", cheerText);
}

void TutorialCoach::OnCreate() {
    spotlight->BlockTouches(false);
    // The skip button takes the place of this corner, whose bin could remove a tower that the script needs.
    playerCorner->SetActive(false);
    onTutorialActionE.Subscribe(this, [this](TutorialStep step) {
        if (step == TutorialStep::AIHeartLost || step == TutorialStep::HeartLost)
            opponentLostLast = step == TutorialStep::AIHeartLost;
    });
}

void TutorialCoach::OnUpdate() {
    const bool isBarCovered = std::ranges::any_of(speakers->Children(), &engine::SceneObject::IsActiveSelf);
    opponentUI.front()->SetActive(!enemyScreenOverlay->IsActiveSelf() && !isBarCovered);
    if (mergeNodes) PinMergeMarks();
    if (spark->IsActiveSelf()) Pin(*spark, sparkPlace);
    if (damageZoneHighlight->IsActiveSelf())
        Pin(*damageZoneHighlight, Path::OfSide(true)->object->Find("End")->transform.Position());
    if (!handFollowsHammers || hand->IsShown() == UIBuildButton::CanBuild()) return;
    if (hand->IsShown()) hand->Hide();
    else hand->PointAt(ScreenTarget(*buildButton).Moved(besideBuildText));
}

void TutorialCoach::Pin(engine::SceneObject& mark, const glm::vec3& place) {
    mark.transform.SetPosition(glm::vec3(glm::vec2(engine::Camera::Main()->WorldToScreen(place)), 0));
}

// ---------------------------------------------------------------- the controls

void TutorialCoach::SetOpen(engine::SceneObject& control, bool open) {
    constexpr float faded = 0.35f;
    auto& group = *control.GetOrAddComponent<engine::CanvasGroup>();
    group.interactable = group.blocksPointer = open;
    group.alpha = open ? 1 : faded;
}

void TutorialCoach::SetPerkButtonsOpen(bool open) {
    for (engine::SceneObject* card : perkButtons->Children()) SetOpen(*card, open);
}

void TutorialCoach::EnableSpecificPerkButton(int index, bool showsHand) {
    SetPerkButtonsOpen(false);
    if (index >= std::ssize(perkButtons->Children())) return;
    SetOpen(*perkButtons->Child(index), true);
    if (showsHand) hand->PointAt(*perkButtons->Child(index));
}

// ---------------------------------------------------------------- highlights and hand

void TutorialCoach::BuildButtonHighlight() {
    spotlight->Show(*buildButton);
    hand->PointAt(ScreenTarget(*buildButton).Moved(besideBuildText));
}

void TutorialCoach::HammerHighlight() { spotlight->Show(ScreenTarget(*hammerContainer).Scaled({1.2f, 1.2f})); }
void TutorialCoach::HeartHighlight() {
    const glm::vec2 size(GameControl::IsCoopMode() ? 110 : 240, 110); // one heart in co-op, three in a duel
    spotlight->Show(ScreenTarget(opponentLostLast ? *opponentHearts : *heartContainer).Sized(size));
}
void TutorialCoach::HighlightPerkButtons() { spotlight->Show(ScreenTarget(*perkButtons).Scaled({1, 1.2f})); }
void TutorialCoach::HighlightPerkButton(int index) {
    if (index < std::ssize(perkButtons->Children())) spotlight->Show(*perkButtons->Child(index));
}
void TutorialCoach::HighlightDamageZone() { damageZoneHighlight->SetActive(true); }
void TutorialCoach::ClearHighlight() { spotlight->Hide(); }

void TutorialCoach::PlayHandAnimation(int startNode, int endNode) {
    if (!TowerManager::GetTowerOnNode(true, startNode) || !TowerManager::GetTowerOnNode(true, endNode)) return;
    mergeNodes = {startNode, endNode};
    PinMergeMarks();
    spotlight->Show(*spanMark);
    hand->Drag(*startMark, *endMark);
}

void TutorialCoach::PinMergeMarks() {
    const glm::vec3 start = TowerManager::GetNodePosition(true, mergeNodes->first);
    const glm::vec3 end = TowerManager::GetNodePosition(true, mergeNodes->second);
    Pin(*startMark, start);
    Pin(*endMark, end);
    Pin(*spanMark, (start + end) / 2.0f);

    const engine::Camera& camera = *engine::Camera::Main();
    const glm::vec3 span = glm::abs(end - start) + glm::vec3(TowerManager::gridSize, 0, TowerManager::gridSize);
    const glm::vec2 pixels =
        glm::abs(glm::vec2(camera.WorldToScreen(span)) - glm::vec2(camera.WorldToScreen({0, 0, 0})));
    engine::RectTransform::Of(*spanMark).SetSizeDelta(pixels / engine::Canvas::Of(*object)->ScaleFactor());
}

void TutorialCoach::HideHand() {
    if (std::exchange(mergeNodes, {})) ClearHighlight();
    handFollowsHammers = false;
    hand->Hide();
}

// ---------------------------------------------------------------- the sides

void TutorialCoach::SetSideCovered(bool isPlayer, bool covered) {
    (isPlayer ? playerScreenOverlay : enemyScreenOverlay)->SetActive(covered);
    for (const auto& part : isPlayer ? playerUI : opponentUI) part->SetActive(!covered);
    SetTowerAnimationSpeed(isPlayer, covered ? 0 : 1);
    SpawnManager::Instance()->TogglePortal(isPlayer, !covered);
    if (isPlayer) return;

    // The speakers appear on the cover, and move up when there is something to see.
    constexpr float onTheCover = -270;
    SpawnManager::Instance()->tutorial.opponentDisabled = covered;
    engine::RectTransform::Of(*speakers).SetAnchoredPosition({0, covered ? onTheCover : 0});
}

void TutorialCoach::SetTowerAnimationSpeed(bool isPlayer, float speed) {
    for (const UnitTower* tower : TowerManager::GetActiveTowerList(isPlayer))
        for (engine::Animator* animator : tower->object->GetComponentsInChildren<engine::Animator>())
            animator->speed = speed;
}

void TutorialCoach::HoldCreepSpark(const glm::vec3& place) {
    Pin(*spark, sparkPlace = place);
    spark->SetActive(true);
}

void TutorialCoach::SendCreepSpark(const glm::vec3& place) {
    spark->SetActive(false);
    StartRoutine(Fly(place));
}

engine::Routine TutorialCoach::Fly(glm::vec3 from) {
    constexpr float seconds = 0.6f;
    const engine::Ref<engine::SceneObject> flying = engine::Instantiate(*spark, object);
    flying->SetActive(true);
    for (float time = 0; time < seconds; time += engine::Time::Delta()) {
        Pin(*flying, glm::mix(from, Path::OfSide(false)->GetSpawnPoint(), glm::smoothstep(0.0f, seconds, time)));
        co_await engine::NextFrame();
    }
    engine::Destroy(flying);
}

// ---------------------------------------------------------------- other

void TutorialCoach::Cheer() {
    static constexpr std::array praise{"txtCheerGood", "txtCheerGreat", "txtCheerSplendid"};
    constexpr float seconds = 1;
    ClearHighlight();
    HideHand();
    cheerText->Show(praise[cheers++ % praise.size()]);
    cheer->SetActive(false);
    cheer->SetActive(true);
    AudioManager::PlaySFX("UI_Reward");
    cheering.Stop();
    cheering = CallLater(seconds, [this] { cheer->SetActive(false); });
}

void TutorialCoach::EndIntro() {
    if (MatchIntro::GetPhase() == MatchIntro::Phase::Waiting) intro->SetActive(false);
}

void TutorialCoach::Leave() {
    SetBuildButtonOpen(true);
    SetPerkButtonsOpen(true);
    for (const bool isPlayer : {true, false}) SetSideCovered(isPlayer, false);
    playerCorner->SetActive(true);
    object->SetActive(false);
}
