#pragma once

#include "engine/core/Event.h"
#include "game/ui/popups/GenericPopup.h"
#include "game/ui/shell/StandardMenuPage.h"
#include "game/ui/popups/RewardContents.h"
#include "game/core/singletons/SceneSingleton.h"

class StandardMenuPageManager;

/// The main menu. Whoever wants something of it asks here: another page, a window, a question to the player.
///
///     StandardUIController::Instance()->OpenWindow("shop/StarterPack");
///     StandardUIController::ShowGenericPopup({.title = "txtSorry", .messages = {{"txtEventIsOver"}}});
class StandardUIController : public SceneSingleton<StandardUIController> {
public:
    static bool MainMenuActive() { return Available() && Instance()->IsActive(); }

    // ------------------------------------------------ pages

    StandardMenuPage CurrentPage() const { return currentPage; }
    /// While it is raised, `CurrentPage` is still the old one.
    engine::Event<StandardMenuPage> OnPageChanged;
    /// The pager tells where it is. To go somewhere, call `ChangePage`.
    void SetCurrentPage(StandardMenuPage page);
    void ChangePage(StandardMenuPage page);

    /// Leaves the menu for another scene.
    static void FadeToNewScene(const std::string& scene);

    // ------------------------------------------------ windows

    /// A window by the name of its layout, above the pages. One that doesn't exist yet is a line in the log, and none.
    /// A layout "Prefabs/OverrideRecords" takes the place of "menu/Records".
    engine::SceneObject* OpenWindow(const std::string& layout);
    engine::SceneObject& ContentContainer() const { return *contentContainer; } ///< Where the windows hang.
    /// The menu's popup for questions and notices. Outside the menu it does nothing.
    static void ShowGenericPopup(PopupContent content);
    /// The player lacks gems or coins, and is shown the way to the shop. The action runs first.
    void ShowPinchPopup(bool isGems, std::function<void()> onOk = {});
    /// He has taken that way: the shop scrolls to what he lacks.
    engine::Event<bool /*isGems*/> OnCurrencyRequested;

    // ------------------------------------------------ what was won; outside the menu only the follow-up runs
    ///     StandardUIController::ShowRewardPopup({.goods = {RewardLine::Card(7, 5), RewardLine::Coins(100)}});
    static void ShowRewardPopup(const RewardContents& reward);
    /// The counts of the cards are upgrades.
    static void ShowUpgradedAllPopup(const RewardContents& upgraded);
    inline static engine::Event<const RewardContents&> onReward, onUpgradedAll; ///< For the popup.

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
