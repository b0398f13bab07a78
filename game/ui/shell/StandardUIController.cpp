/*
 * Runs the shell of the main menu: it forwards page changes to the tab bar, puts windows into one
 * container and shows notices in one shared popup. `ChangePage` only asks the tab bar, and the new
 * page is recorded when `SetCurrentPage` is called, which tells subscribers before it stores the
 * value. Static subscriptions carry quit questions and window requests from other code into the
 * menu. The static popup and reward calls first check for the menu, so they can also be made from
 * other scenes.
 */
#include "game/ui/shell/StandardUIController.h"

#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/text/Look.h"
#include "engine/ui/ScreenFade.h"
#include "game/device/AudioManager.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/ui/framework/MenuInputManager.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardMenuPageManager.h"

static const engine::Registered<StandardUIController> registeredStandardUIController;

// Without a menu this does nothing, because `ShowGenericPopup` returns early. That matters because
// the subscription below lasts longer than any one menu.
static void AskToQuit() {
    StandardUIController::ShowGenericPopup({.title = "txtQuitting",
                                            .messages = {{"txtDoYouWantToQuit"}},
                                            .okText = "txtYes",
                                            .cancelText = "txtNo",
                                            .onOk = &MenuInputManager::QuitGame,
                                            .titleColour = TitleColours::Red});
}
static void OpenWanted(const std::string& layout) { StandardUIController::Instance()->OpenWindow(layout); }
static const engine::PermanentSubscription asksToQuit(MenuInputManager::onQuitAsked, &AskToQuit);
static const engine::PermanentSubscription opensWhatIsWanted(PopupManager::onWindowRequested, &OpenWanted);

void StandardUIController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("mainNavPagination", mainNavPagination)("contentContainer", contentContainer)("genericPopup", genericPopup);
    f.Method("OpenWindow", this, &StandardUIController::OpenWindow);
    f.Method("ChangePage", this, &StandardUIController::ChangePage);
}

void StandardUIController::OnCreate() {
    SceneSingleton::OnCreate();
    engine::Time::SetScale(1); // the player may have left a match while time was stopped
}

void StandardUIController::OnStart() {
    AudioManager::Create();
    // Until the second tutorial is complete, the menu starts no music here.
    if (PlayerPrefsHandler::TutorialTwoComplete.Get() == 1) AudioManager::FadeIn("Menu_Music", 0.8f, 2);
}

// Paired with `OnDisable`, so that a disabled menu doesn't reload the scene when the language
// changes.
void StandardUIController::OnEnable() {
    LocalizationManager::OnLanguageChangedEvent.Subscribe(this, &StandardUIController::OnLanguageChanged);
}
void StandardUIController::OnDisable() { LocalizationManager::OnLanguageChangedEvent.Unsubscribe(this); }

/// Many texts are assembled from several parts, so this reloads the whole menu.
void StandardUIController::OnLanguageChanged(const LocalizedLanguage&) {
    FadeToNewScene(engine::SceneManager::ActiveName());
}

void StandardUIController::FadeToNewScene(const std::string& scene) {
    engine::ScreenFade::To(scene, engine::Look::ColorNamed("ink"), 4);
}

// ---------------------------------------------------------------- pages

void StandardUIController::SetCurrentPage(StandardMenuPage page) {
    // Setting the same page again raises no event. A first call with `MainMenu` is therefore
    // silent, because `currentPage` starts with that value.
    if (page == currentPage) return;
    OnPageChanged(page);
    currentPage = page;
}

void StandardUIController::ChangePage(StandardMenuPage page) { mainNavPagination->ChangePage(page); }

// ---------------------------------------------------------------- windows

engine::SceneObject* StandardUIController::OpenWindow(const std::string& layout) {
    // An unknown name gives a warning and a null result, so callers that use the new object must
    // allow for null.
    if (!engine::Layout::Exists(layout)) {
        engine::Log::Warning("There is no window layout {}", layout);
        return nullptr;
    }
    // The parent matters beyond placement: `ShowPinchPopup` finds the windows to close by
    // searching `contentContainer`.
    return engine::Instantiate(engine::Layout::Template(layout), contentContainer.Get());
}

void StandardUIController::ShowGenericPopup(PopupContent content) {
    if (!Available()) return;
    // One popup serves all notices, so it is moved to the front again each time before it shows
    // the new content.
    Instance()->genericPopup->BringToFront();
    Instance()->genericPopup->Show(std::move(content));
}

// `isGems` selects the texts, picture and colour together: false gives the coin title, the coin
// icon and yellow. The callback owns `onOk`, because it runs after this method has returned. It
// looks up `Instance()` at the tap instead of keeping a pointer to this menu.
void StandardUIController::ShowPinchPopup(bool isGems, std::function<void()> onOk) {
    ShowGenericPopup({.title = isGems ? "txtOutOfGemsTitle" : "txtOutOfCoinsTitle",
                      .messages = {{isGems ? "txtOutOfGemsMsg" : "txtOutOfCoinsMsg",
                                    engine::Picture(isGems ? "Icons/gem" : "Icons/coin")}},
                      .okText = "txtGotItBtn",
                      .onOk =
                          [isGems, onOk = std::move(onOk)] {
                              // `onOk` is empty by default, and calling an empty `std::function`
                              // would throw.
                              if (onOk) onOk();
                              // The open windows would cover the shop.
                              for (NbWindow* window : Instance()->contentContainer->GetComponentsInChildren<NbWindow>())
                                  window->CloseWindow();
                              Instance()->ChangePage(StandardMenuPage::Shop);
                              // Raised after the page change, because its subscribers scroll
                              // within the shop.
                              Instance()->OnCurrencyRequested(isGems);
                          },
                      .titleColour = isGems ? TitleColours::Green : TitleColours::Yellow});
}

// ---------------------------------------------------------------- rewards

void StandardUIController::ShowRewardPopup(const RewardContents& reward) {
    // Outside the menu no popup is requested, so `onOk` runs at once and the caller's flow goes
    // on. In the menu, running it is left to whoever handles the event.
    if (MainMenuActive()) onReward(reward);
    else if (reward.onOk) reward.onOk();
}

void StandardUIController::ShowUpgradedAllPopup(const RewardContents& upgraded) {
    if (MainMenuActive()) onUpgradedAll(upgraded);
    else if (upgraded.onOk) upgraded.onOk();
}
