#include "tests/tutorial/Newcomer.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/progression/chests/screens/opening/ChestOpenContainer.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/SpeechBubble.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/rewards/CollectRewardsParticles.h"

Newcomer::Newcomer(GameDriver& game, bool chestsOpenByThemselves) : game(game) {
    NbGameManager::settings.tutorialList = 0;
    NbGameManager::settings.autoOpenChests = chestsOpenByThemselves;
    StartupCheck::showsWindows = true;
    PlayerProfileForm::hasAskedForName = false;
    game.frameSeconds = 0.05;
    game.StartGame();
}

int Newcomer::Progress(const std::string& lesson) {
    return UserData::Instance()->userDataInfo.flags.tutorialProgress.GetTutorialCompletion(lesson);
}

bool Newcomer::IsInRealDuel() { return TDCore::GameControl::IsGamePlaying() && !GameController::IsTutorialGame(); }

static bool IsFadedOut(const engine::SceneObject& object) {
    for (const engine::SceneObject* above = object.Parent(); above != nullptr; above = above->Parent())
        if (const auto* group = above->GetComponent<engine::CanvasGroup>(); group != nullptr && group->alpha == 0)
            return true;
    return false;
}

std::optional<std::pair<glm::vec2, glm::vec2>> Newcomer::Hand() {
    const auto fromAbove = [](glm::vec2 place) {
        return glm::vec2(place.x, static_cast<float>(engine::Window::Size().y) - place.y);
    };
    for (const PointingHand* hand : engine::SceneManager::FindAll<PointingHand>())
        if (const auto places = hand->Places(); places && !IsFadedOut(*hand->object))
            return std::pair(fromAbove(places->first), fromAbove(places->second));
    return {};
}

void Newcomer::Act() {
    game.Wait(secondsToThink);
    if (OverrideFader::IsRunning()) return;
    LookAround();
    if (IsInRealDuel() && winsRealDuels) return TDCore::GameControl::EndGame(MatchResult::Win);
    const auto hand = Hand();
    if (!hand) {
        if (!Confirm() && neverStopsTapping) Tap(lastTap);
        return;
    }
    if (CollectRewardsParticles::ArePlaying()) throw std::runtime_error("A lesson darkens the player's rewards");
    guidedTaps += MenuTutorialController::IsInMenu();
    if (hand->first == hand->second) Tap(hand->first);
    else game.Drag(hand->first, hand->second);
}

void Newcomer::Tap(glm::vec2 place) {
    lastTap = place;
    game.Tap(place);
}

bool Newcomer::Confirm() {
    const auto tap = [this](engine::SceneObject* button) {
        if (button == nullptr || !button->IsActive()) return false;
        const glm::vec2 place = engine::RectTransform::Of(*button).ScreenRect().Center();
        Tap({place.x, static_cast<float>(engine::Window::Size().y) - place.y});
        return true;
    };
    if (const auto* chest = engine::SceneManager::FindFirst<ChestOpenContainer>()) return tap(chest->object);
    if (tap(engine::SceneManager::FindObject("Options/Continue"))) return true;
    auto* window = dynamic_cast<NbWindow*>(NbModal::Top());
    if (window == nullptr || !window->FinishedOpen()) return false;
    for (const char* closedByLessons : {"StatsWindow", "QuestsWindow", "ArenaRoad"})
        if (window->object->name.starts_with(closedByLessons)) return false;
    return tap(window->object->FindDeep("Ok")) || (!Sees("Shield") && tap(window->object->FindDeep("Close")));
}

void Newcomer::FollowUntil(const std::function<bool()>& test, double atMostSeconds, const std::string& what) {
    for (const double end = engine::Time::Real() + atMostSeconds; !test(); Act()) {
        if (engine::Time::Real() >= end) throw std::runtime_error("The hands never led to " + what);
    }
}

void Newcomer::Fumble(engine::Random& chance) {
    const glm::vec2 size = engine::Window::Size();
    const auto anywhere = [&] { return glm::vec2(chance.Range(0.0f, size.x), chance.Range(0.0f, size.y)); };
    const int what = chance.Range(0, 10);
    const glm::vec2 place = Hand() && what % 2 == 0 ? Hand()->first : anywhere();
    if (what < 7) game.Tap(place);
    else game.Drag(place, anywhere(), 0.1);
}

void Newcomer::LookAround() {
    if (!onSight) return;
    std::string seen = NbModal::Top() != nullptr ? NbModal::Top()->object->name : "";
    for (const SpeechBubble* bubble : engine::SceneManager::FindAll<SpeechBubble>())
        seen += bubble->object->GetComponentInChildren<engine::Label>()->VisibleText();

    if (Sees("Cheer")) seen = "cheer";
    if (Sees("Options/Continue")) seen += "result";
    if (std::exchange(lastSeen, seen) == seen || seen.empty()) return;
    if (seen != "cheer") game.Wait(0.3); // until everything has faded in
    onSight();
}
