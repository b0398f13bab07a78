// The events of lessons that show messages, open and close windows, and arrange the menu and its shop.

#include "engine/scene/Scene.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/pass/screens/BattlePassController.h"
#include "game/progression/road/screens/ArenaRoad.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/deals/DealDraw.h"
#include "game/shop/offers/ShopChests.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/social/names/NameChoice.h"
#include "game/tutorial/lessons/LessonEffects.h"
#include "game/tutorial/lessons/screens/LessonStage.h"
#include "game/tutorial/lessons/screens/MenuTutorialMessage.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/popups/PopupControl.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/MenuTutorialInterface.h"
#include "game/ui/shell/StandardUIController.h"

namespace menu_effects {
namespace {

using Event = const LessonEvent&;
using Type = TutorialDB::TutorialEventType;

StandardUIController& Menu() { return *StandardUIController::Instance(); }
LessonStage& Stage() { return *LessonStage::Instance(); }

// ---------------------------------------------------------------- messages

void DisplayMessage(Event e) {
    if (CollectRewardsParticles::ArePlaying()) // the message would be hidden
        return e.lesson.Later(0.1f, [later = LessonEvent(e)] { DisplayMessage(later); });
    Stage().Message().Show(e.script.Text(0), e.params.LoosePair(1));
    if (!e.params.LooseBool(3)) return;
    e.lesson.OnAdvance([stage = LessonStage::Instance()] {
        if (stage) stage->Message().Close();
    });
}

void DisplayPopup(Event e) {
    StandardUIController::ShowGenericPopup(
        {.title = e.script.Text(0), .messages = {{e.script.Text(1)}}, .okText = e.script.Text(2)});
}

void SetTutorialBar(Event e) {
    if (!e.params.Has(4) || !MenuTutorialInterface::Available()) return;
    MenuTutorialInterface::Instance()->SetTutorialBarProgress(e.params.Float(0), e.params.Float(1), e.script.Text(2),
                                                              e.script.Text(3));
}

void PostTutorialPopup(Event) {
    StandardUIController::ShowGenericPopup(
        {.title = "txtLessonsDone",
         .messages = {{"txtLessonsDoneMsg", engine::Picture("Faces/guide_cheering")}},
         .okText = "txtGotItBtn",
         .titleColour = TitleColours::Green});
}

// ---------------------------------------------------------------- windows

void SetUsername(Event e) {
    // The settings can be opened during lessons, and another name would cost gems.
    if (NameChoice::HasChosenName() || NameChoice::IsApplying())
        throw NothingToShow("The player has already chosen a name");
    const engine::Ref<engine::SceneObject> form = Menu().OpenWindow(PlayerProfileForm::layout);
    form->GetComponent<PlayerProfileForm>()->asksOnlyForName = true;
    Stage().Light(e.lesson, *form->Find("Frame")); // Orrin's question avoids the lit area
    Stage().PointAt(e.lesson, *form->FindDeep("Confirm"));
    e.lesson.OnAdvance([form] { engine::Destroy(form); });
}

template <class Window> void CloseWindowOf(Event) {
    if (auto* window = engine::SceneManager::FindFirst<Window>()) window->CloseWindow();
}

void CloseWindow(Event e) {
    for (NbWindow* window : engine::SceneManager::FindAll<NbWindow>())
        if (const std::string& name = window->object->name; name == e.params.at(0) || name == e.params[0] + "(Clone)")
            return window->CloseWindow();
}

void ClosePopups(Event) {
    const auto open = engine::SceneManager::FindAll<NbWindow>();
    for (const auto& window : std::vector<engine::Ref<NbWindow>>(open.begin(), open.end()))
        if (window && window->popupControl) window->CloseWindow();
}

// ---------------------------------------------------------------- the menu

void ControlUIElements(Event e) {
    if (!e.params.Has(5) || !MenuTutorialInterface::Available()) return;
    MenuTutorialInterface& menu = *MenuTutorialInterface::Instance();
    menu.SetCoopBattleButtonActive(e.params.Bool(0));
    menu.SetFreeButtonsActive(e.params.Bool(1));
    menu.SetArenaDisplayActive(e.params.Bool(2));
    menu.SetQuestButtonActive(e.params.Bool(3));
    menu.ControlMainMenuTopBar(e.params.Bool(4));
}

const LessonEffects effects{
    LessonEffects::Kind::Screen,
    {
        {Type::DisplayMessage, &DisplayMessage},
        {Type::DisplayPopup, &DisplayPopup},
        {Type::SetTutorialBar, &SetTutorialBar},
        {Type::PostTutorialPopup, &PostTutorialPopup},
        {Type::ClearTutorialUI, [](Event) { Stage().Clear(); }},

        {Type::SetUsername, &SetUsername},
        {Type::CloseWindow, &CloseWindow},
        {Type::ClosePopups, &ClosePopups},
        {Type::CloseArenaRoad, &CloseWindowOf<ArenaRoad>},
        {Type::CloseBattlePass, &CloseWindowOf<BattlePassController>},
        {Type::DailyCheckIn, [](Event) { Menu().OpenWindow("checkin/Window"); }},
        {Type::Rate, [](Event) { RatingPrompt::ShowRateDialog(Menu().ContentContainer(), true); }},

        {Type::ControlUIElements, &ControlUIElements},
        {Type::ShowTab, [](Event e) { Menu().ChangePage(static_cast<StandardMenuPage>(e.params.Int(0))); }},
        {Type::ScrollShop,
         [](Event e) {
             ShopController::Instance()->ScrollToSection(ShopSectionType{e.params.Int(0, 0)}, e.params.Bool(1, false));
         }},
        {Type::ShowSale, [](Event e) { DailySale::Instance().SetCurrentSaleFromProductID(e.params.at(0), true); }},
    }};

// ---------------------------------------------------------------- the shop's offers

void OverrideDailyDeal(Event e) {
    const ScriptParams& p = e.params;
    if (!p.Has(5)) return;
    DailyPlayerDynamic deal{
        .playerClass = p[1], .payout = p.Int(3), .price = p.Int(2), .isGems = p.Bool(4), .generatedFromJson = true};
    if (const PlayerInfoStatic* card = deal.IsCard() ? DealDraw().GetCardOfClass(p[1], "BasicCardPool") : nullptr)
        deal.id = card->id;
    DailyDeals::ReplaceDailyDeal(p.Int(0), deal);
}

void ClearChestPriceOverride(Event) {
    for (const Chests::ChestType kind : ShopChests::kinds) ShopChests::OverridePrice(kind, {});
}

const LessonEffects offers{
    LessonEffects::Kind::Rule,
    {
        {Type::OverrideDailyDeal, &OverrideDailyDeal},
        {Type::OverrideChestPrice,
         [](Event e) { ShopChests::OverridePrice(Chests::ChestType{e.params.Int(0, 0)}, e.params.Int(1, 0)); }},
        {Type::ClearChestPriceOverride, &ClearChestPriceOverride},
    }};

} // namespace
} // namespace menu_effects
