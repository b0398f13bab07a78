#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/ui/popups/GenericPopup.h"
#include "game/ui/popups/RewardContents.h"
#include "game/ui/shell/StandardMenuPage.h"

class StandardMenuPageManager;

/// The main menu. Use it to open another page or a window, or to show a notice:
///
///     StandardUIController::Instance()->OpenWindow("shop/StarterPackWindow");
///     StandardUIController::ShowGenericPopup({.title = "txtCantExchange", .messages = {{"txtUnableToExchange"}}});
class StandardUIController : public SceneSingleton<StandardUIController> {
public:
    static bool MainMenuActive() { return Available() && Instance()->IsActive(); }

    // ------------------------------------------------ pages

    StandardMenuPage CurrentPage() const { return currentPage; }
    /// Raised with the new page. `CurrentPage` still returns the old one at that time.
    engine::Event<StandardMenuPage> OnPageChanged;
    /// Called by `StandardMenuPageManager`. To open a page, call `ChangePage`.
    void SetCurrentPage(StandardMenuPage page);
    void ChangePage(StandardMenuPage page);

    /// Fades out and loads a scene.
    static void FadeToNewScene(const std::string& scene);

    // ------------------------------------------------ windows

    /// Opens a window above the pages, by the name of its layout. If there is no such layout, it logs a warning and
    /// returns nullptr. If there is a layout "Prefabs/OverrideRecords", it replaces "menu/Records".
    engine::SceneObject* OpenWindow(const std::string& layout);
    engine::SceneObject& ContentContainer() const { return *contentContainer; } ///< The parent of the windows.
    /// Shows a question or notice in the menu's popup. Does nothing outside the menu.
    static void ShowGenericPopup(PopupContent content);
    /// Tells the player that they lack gems or coins, and opens the shop when they tap OK. `onOk` runs first.
    void ShowPinchPopup(bool isGems, std::function<void()> onOk = {});
    /// Raised when the shop has opened because the player lacks gems or coins, so that it scrolls to them.
    engine::Event<bool /*isGems*/> OnCurrencyRequested;

    // ------------------------------------------------ rewards; outside the menu, these only call `onOk`
    ///     StandardUIController::ShowRewardPopup({.goods = {RewardLine::Card(7, 5), RewardLine::Coins(100)}});
    static void ShowRewardPopup(const RewardContents& reward);
    /// Shows upgraded cards. Each card's amount is its number of upgrades.
    static void ShowUpgradedAllPopup(const RewardContents& upgraded);
    inline static engine::Event<const RewardContents&> onReward, onUpgradedAll; ///< Handled by `RewardPopup`.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnLanguageChanged(const LocalizedLanguage& language);

    engine::Ref<StandardMenuPageManager> mainNavPagination;
    engine::Ref<engine::SceneObject> contentContainer;
    engine::Ref<GenericPopup> genericPopup;
    StandardMenuPage currentPage = StandardMenuPage::MainMenu;
};
