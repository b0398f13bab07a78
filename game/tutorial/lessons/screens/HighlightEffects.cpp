// The events of lessons that highlight something in the menu and point at it.

#include "engine/ui/widgets/ScrollView.h"
#include "engine/window/Window.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/RosterSection.h"
#include "game/cards/screens/RosterSwapWindow.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/multiplayer/screens/QuickMatchPopup.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/progression/road/screens/ArenaRoad.h"
#include "game/quests/screens/QuestsWindow.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/shop/shelves/screens/ShopOffer.h"
#include "game/tutorial/lessons/LessonEffects.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/screens/LessonStage.h"
#include "game/tutorial/lessons/screens/MenuTutorialMessage.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/shell/MenuTutorialInterface.h"
#include "game/ui/shell/StandardUIController.h"

namespace highlight_effects {
namespace {

using Event = const LessonEvent&;
using Type = TutorialDB::TutorialEventType;
using Finger = MenuTutorialInterface::Finger;

// The instance is dereferenced without a check, so a delayed callback has to make sure first that
// the menu still exists.
MenuTutorialInterface& Menu() { return *MenuTutorialInterface::Instance(); }
LessonStage& Stage() { return *LessonStage::Instance(); }

// Turns a missing part of the menu into NothingToShow, so that effects can use the result
// directly. `what` completes the message, as in "The menu doesn't show that tab".
template <class T> T& Required(T* found, const char* what) {
    if (found == nullptr) throw NothingToShow(std::string("The menu doesn't show ") + what);
    return *found;
}

/// Passes `undo` to `MenuTutorial::OnAdvance`, but skips it if the menu is gone by then.
void AtStepEnd(Event e, std::function<void(MenuTutorialInterface&)> undo) {
    // The menu is remembered when the effect runs, so the undo applies to that same instance and
    // not to one created later.
    e.lesson.OnAdvance([menu = MenuTutorialInterface::Instance(), undo = std::move(undo)] {
        if (menu) undo(*menu);
    });
}

void SayUntilStepEnds(Event e, const LocText& words, glm::vec2 position) {
    Stage().Message().Show(words, position);
    // This closes the message box whatever it says by then, so an effect may replace the words
    // during the step without registering another undo.
    AtStepEnd(e, [](auto&) { Stage().Message().Close(); });
}

// ---------------------------------------------------------------- the home page and the tabs

/// Points at something that is already highlighted. No other tab can be selected until the step ends.
void PointOnPage(Event e, Finger finger, int openTab = -1) {
    // The target lies on the page and not in a window. With no host, the stage counts as covered
    // as soon as any window opens.
    Stage().PlayIn(nullptr);
    Menu().SetActiveFingerPoint(finger, true);
    Menu().LockNavBarButtons(openTab);
    AtStepEnd(e, [finger](MenuTutorialInterface& menu) {
        menu.UnlockNavBarButtons();
        menu.SetActiveFingerPoint(finger, false);
        menu.EndHighlights();
    });
    const engine::SceneObject* target = Menu().TargetOf(finger);
    // The check comes last on purpose of order: the undo is registered by now, so the locked tabs
    // and the finger have their cleanup even though the effect gives up here.
    if (target == nullptr || !target->IsActive()) throw NothingToShow("The menu hides its target");
}

// The part and its finger are template arguments, so each combination becomes a plain function
// that fits into the table of effects below.
template <void (MenuTutorialInterface::*light)(bool), Finger finger> void HighlightPart(Event e) {
    (Menu().*light)(true);
    PointOnPage(e, finger);
}

void HighlightTab(Event e, int index) {
    using enum MenuTutorialStep;
    struct Tab {
        Finger finger;
        StandardMenuPage page;
        MenuTutorialStep press;
    };
    // The order has to match the navigation bar, because the index of the button also selects the
    // row: 0 is the inventory, 1 the main menu, 2 the shop and 3 the events.
    static const std::array<Tab, 4> tabs{{{Finger::Upgrade, StandardMenuPage::Inventory, RosterClicked},
                                          {Finger::Home, StandardMenuPage::MainMenu, HomeClicked},
                                          {Finger::Shop, StandardMenuPage::Shop, ShopClicked},
                                          {Finger::Events, StandardMenuPage::Events, EventsClicked}}};
    engine::SceneObject& button = Required(Menu().NavBarButton(index), "that tab");
    // A tab without a row, such as index 4, has no finger of its own, so the stage lights it with
    // its hand instead.
    if (index >= std::ssize(tabs)) return Stage().Light(e.lesson, button);

    const Tab& tab = tabs[index];
    Stage().Darken(button);
    PointOnPage(e, tab.finger, index);
    // A tap on the tab of the open page isn't reported, so report it now.
    if (StandardUIController::Instance()->CurrentPage() == tab.page)
        e.lesson.Later(0, [press = tab.press] { MenuTutorialController::CheckContinueAction(press); });
}

void HighlightShop(Event e) {
    // A missing tab also ends the waiting, because HighlightTab then reports it as NothingToShow.
    // Otherwise the retries below would go on while the shop isn't ready.
    if (ShopController::ShopReady() || Menu().NavBarButton(2) == nullptr) return HighlightTab(e, 2);
    // The event is copied, since the reference `e` may no longer be valid when the retry runs.
    e.lesson.Later(0.1f, [later = LessonEvent(e)] { HighlightShop(later); });
}

void HighlightArenaRoad(Event e) {
    // Numbers 0 and 1 are the scale and 2 and 3 the offset. With fewer than four, the scale is 1
    // in both directions.
    const bool isShaped = e.params.Has(4);
    Menu().HighlightArenaRoad(true, isShaped ? e.params.LoosePair(0) : glm::vec2(1), e.params.LoosePair(2));
    PointOnPage(e, Finger::Trophy);
}

void CustomHighlight(Event e) {
    Stage().Darken(e.params.Has(4) ? ScreenTarget(e.params.LoosePair(0), e.params.LoosePair(2)) : ScreenTarget());
    // Number 4 decides whether the highlight ends with the step. Without it, the darkening remains
    // until something else ends it, such as a ClearUIHighlight event.
    if (e.params.LooseBool(4)) AtStepEnd(e, &MenuTutorialInterface::EndHighlights);
}

void HighlightQuickMatch(Event e) {
    // Without an open popup this does nothing, and unlike most effects here it doesn't throw
    // NothingToShow.
    if (const auto* popup = engine::SceneManager::FindFirst<QuickMatchPopup>())
        Stage().Light(e.lesson, *popup->object->FindDeep("QuickMatch"), {1.1f, 1.3f});
}

// ---------------------------------------------------------------- cards

void ScrollToCard(Event e) {
    constexpr int rowsOfDeck = 2; // the numbers in scripts include these rows
    // Rows in scripts count from the top of the page, while the collection starts below the deck.
    // Row 5 becomes 5 - 2 = 3, and a missing row becomes 2 - 2 = 0, the first row of the
    // collection.
    InventoryDisplay::Instance()->ScrollToSpecificPlayer(e.params.Int(0, 0), e.params.Int(1, rowsOfDeck) - rowsOfDeck);
    StatsWindow::isHeldBack = true;
    // HighlightCard normally releases the window earlier. This covers steps that end without it,
    // which would otherwise leave the window held back.
    e.lesson.OnAdvance([] { StatsWindow::isHeldBack = false; });
}

void HighlightCard(Event e) {
    const ScriptParams& p = e.params;
    // Number 0 is a slot of the deck and number 1 the id of a card. The slot wins if both are
    // given, and -1 stands for neither.
    const int slot = p.Int(0, -1), card = p.Int(1, -1);
    // The release comes before the early return, so an event without a slot or card still lets the
    // window open.
    StatsWindow::isHeldBack = false;
    if (slot < 0 && card < 0) return;
    const InventoryDisplay& collection = *InventoryDisplay::Instance();
    PlayerPrefab* tile = slot >= 0 ? collection.object->GetComponentInChildren<RosterSection>()->Tiles().at(slot).Get()
                                   : collection.GetPlayerPrefab(card);
    Stage().Light(e.lesson, Required(tile, "that card").Owner(), {p.Float(2, 1), p.Float(3, 1)},
                  {p.Float(4, 0), p.Float(5, 0)});
}

void HighlightButtonOfCard(Event e, const char* name) {
    // The button is searched for below the event's subject, so this event has to follow an action
    // that came with the card's window.
    if (!e.subject) throw std::runtime_error("No card window is open for this action");
    const ScriptParams& p = e.params;
    Stage().Light(e.lesson, Required(e.subject->FindDeep(name), "that button"), {p.Float(0, 1), p.Float(1, 1)},
                  {p.Float(2, 0), p.Float(3, 0)});
}

/// Points at all cards in turn, so that the hand doesn't suggest a particular one.
void PointAtEach(Event e, const engine::Ref<RosterSection>& deck, std::size_t slot = 0) {
    constexpr float secondsEach = 1.05f; // the length of the hand's tap animation
    // Once the window is gone, nothing more is scheduled and the chain ends.
    if (!deck) return;
    // The slot keeps counting up and the remainder wraps it around. With five tiles, slot 7 points
    // at tile 2. The division needs at least one tile in the deck.
    Stage().PointAt(e.lesson, deck->Tiles().at(slot % deck->Tiles().size())->Owner());
    e.lesson.Later(secondsEach, [later = LessonEvent(e), deck, slot] { PointAtEach(later, deck, slot + 1); });
}

/// Highlights the given area or, if no size is given, the deck in the window.
void HighlightSwapArea(Event e) {
    auto& window = Required(engine::SceneManager::FindFirst<RosterSwapWindow>(), "the deck to swap in");
    RosterSection& deck = *window.object->GetComponentInChildren<RosterSection>();
    // A position from the script is relative to the middle of the window. With a window of 1000 by
    // 2000, the pair (0, -300) gives (500, 700).
    const glm::vec2 middle = glm::vec2(engine::Window::Size()) / 2.0f;
    Stage().Darken(e.params.Has(4) ? ScreenTarget(middle + e.params.LoosePair(0), e.params.LoosePair(2))
                                   : ScreenTarget(*deck.object));
    // PointAt also makes the swap window the stage's host. Without that, the window would count as
    // covering the lesson.
    PointAtEach(e, engine::Ref(&deck));
    AtStepEnd(e, &MenuTutorialInterface::EndHighlights);
}

// ---------------------------------------------------------------- chests

void LightChestSlot(Event e) { HighlightPart<&MenuTutorialInterface::HighlightChestSlot, Finger::Chest>(e); }

void HighlightChestWindow(Event e) {
    const auto* window = &Required(engine::SceneManager::FindFirst<ChestPurchaseWindow>(), "the chest's window");
    const bool buys = e.params.Bool(5, false);
    const ChestSlotInfo& slot = ChestSaveContainer::Instance()->Slot(window->SlotId());
    // UnlockStarted waits for this time in a later step. The extra second lets the chest be ready
    // before the player is told so: 10 seconds left are stored as 11.
    if (!buys) e.lesson.savedTime = slot.timeToOpen + 1;
    Stage().Light(e.lesson, buys ? window->BuyButton() : window->UnlockButton());
    if (e.params.Bool(6, true))
        SayUntilStepEnds(e,
                         e.script.Text(buys || slot.readyToOpen ? 2
                                       : slot.inCountdown       ? 1
                                                                : 0),
                         e.params.LoosePair(3));
}

void UnlockStarted(Event e) {
    // The position is copied because the callback below runs after this call, when `e` may be
    // gone.
    const glm::vec2 position = e.params.LoosePair(2);
    LightChestSlot(e);
    SayUntilStepEnds(e, e.script.Text(0), position);
    // The hand only appears when there is something to tap.
    Menu().SetActiveFingerPoint(Finger::Chest, false);
    // The menu can be left during the wait, so the callback checks the stage before it uses it.
    // The new words need no undo of their own, because the one from SayUntilStepEnds closes them
    // too.
    e.lesson.Later(static_cast<float>(e.lesson.savedTime), [done = e.script.Text(1), position] {
        if (!LessonStage::Available()) return;
        Stage().Message().Show(done, position);
        Menu().SetActiveFingerPoint(Finger::Chest, true);
    });
}

void UnlockReady(Event e) {
    // The undo registered here covers the finger and the tabs, not the message, which stays up
    // until something else closes or replaces it.
    LightChestSlot(e);
    Stage().Message().Show(ScriptText(e.params.Text(0), e.params.Text(0)), e.params.LoosePair(1));
}

// ---------------------------------------------------------------- trophy road, quests and shop

void HighlightArenaReward(Event e) {
    // The reward's id, the factors and the offset take five numbers. With fewer, the event is
    // ignored.
    if (!e.params.Has(5)) return;
    const int id = e.params.Int(0);
    auto& road = Required(engine::SceneManager::FindFirst<ArenaRoad>(), "the trophy road");
    const auto steps = ArenaRoadData::Current().SectionInfos();
    const auto step = std::ranges::find_if(
        steps, [id](const auto& each) { return each.IsReward() && each.trophyRewardInfo->uniqueID == id; });
    // The track is addressed by the index of a step, so the third step is at 2. The jump comes
    // before the reward is lit, so that the light is aimed at its new place.
    road.object->GetComponentInChildren<RewardTrack>()->JumpTo(static_cast<float>(step - steps.begin()));
    Stage().Light(e.lesson, Required(MenuTutorialInterface::findRoadReward(id), "that reward"), e.params.LoosePair(1),
                  e.params.LoosePair(3));
}

void HighlightQuest(Event e) {
    QuestsWindow& window = Required(e.subject ? e.subject->GetComponent<QuestsWindow>() : nullptr, "the quests");
    // Only an event with six numbers names a tab, in number 5, and then also shows a message at
    // the position in numbers 0 and 1. A shorter event leaves the choice of tab to the window.
    const std::optional<int> tab = e.params.Has(6) ? std::optional(e.params.Int(5)) : std::nullopt;
    Stage().Light(e.lesson, Required(window.ShowFirstRedeemButton(tab), "a finished quest"),
                  e.params.LoosePair(3, glm::vec2(1)));
    if (e.params.Has(6)) SayUntilStepEnds(e, e.script.Text(2), e.params.LoosePair(0));
}

void HighlightOffer(Event e, ShopSectionType type, glm::vec2 factors, glm::vec2 offset) {
    for (const ShopSection* section : ShopController::Instance()->object->GetComponentsInChildren<ShopSection>()) {
        if (section->shopSectionType != type) continue;
        const auto offers = section->object->GetComponentsInChildren<ShopOffer>();
        // The place counts from 0 within one section. With place 2 and only two offers, the search
        // moves on to the next section of this type and takes its third offer. A negative place
        // becomes a huge unsigned number and so matches nothing.
        if (const std::size_t place = e.params.Int(0, 0); place < offers.size())
            return Stage().Light(e.lesson, offers[place]->Owner(), factors, offset);
    }
    throw NothingToShow("The shop doesn't show that offer");
}

// The table ties event types to functions. Types that differ in a constant share one function:
// HighlightRoster is HighlightTab with index 0, and HighlightEvents is the same with 3.
const LessonEffects effects{
    LessonEffects::Kind::Screen,
    {
        {Type::HighlightPVP, &HighlightPart<&MenuTutorialInterface::HighlightPVPButton, Finger::Play>},
        {Type::HighlightCoop, &HighlightPart<&MenuTutorialInterface::HighlightCoopButton, Finger::Coop>},
        {Type::HighlightCoopChest, &HighlightPart<&MenuTutorialInterface::HighlightCoopChestButton, Finger::CoopChest>},
        {Type::HighlightTrophyRoad, &HighlightPart<&MenuTutorialInterface::HighlightTrophyRoad, Finger::Trophy>},
        {Type::HighlightQuestWindow, &HighlightPart<&MenuTutorialInterface::HighlightQuests, Finger::Quest>},
        {Type::HighlightMainMenuSlot, &HighlightPart<&MenuTutorialInterface::HighlightMainMenuSlot, Finger::Arena>},
        {Type::HighlightArenaRoad, &HighlightArenaRoad},
        {Type::HighlightQuickMatch, &HighlightQuickMatch},
        {Type::CustomHighlight, &CustomHighlight},
        {Type::ClearUIHighlight, [](Event) { Menu().HighlightUIElement(false); }},

        {Type::HighlightRoster, [](Event e) { HighlightTab(e, 0); }},
        {Type::HighlightShop, &HighlightShop},
        {Type::HighlightEvents, [](Event e) { HighlightTab(e, 3); }},
        {Type::HighlightTab, [](Event e) { HighlightTab(e, e.params.Int(0)); }},

        {Type::ScrollToCard, &ScrollToCard},
        {Type::HighlightCard, &HighlightCard},
        {Type::HighlightUpgradeButton, [](Event e) { HighlightButtonOfCard(e, "Upgrade"); }},
        {Type::HighlightSelectButton, [](Event e) { HighlightButtonOfCard(e, "Select"); }},
        {Type::HighlightSwapArea, &HighlightSwapArea},

        {Type::HighlightChestSlot, &LightChestSlot},
        {Type::HighlightChestWindow, &HighlightChestWindow},
        {Type::UnlockStartedEvent, &UnlockStarted},
        {Type::UnlockReadyEvent, &UnlockReady},

        {Type::HighlightArenaReward, &HighlightArenaReward},
        {Type::HighlightQuest, &HighlightQuest},
        {Type::HighlightDailyDeal, [](Event e) { HighlightOffer(e, ShopSectionType::DailyDeals, glm::vec2(1), {}); }},
        {Type::HighlightShopChest,
         [](Event e) {
             // Number 0 is the place, which HighlightOffer reads itself, so the factors start at 1
             // and the offset at 3.
             HighlightOffer(e, ShopSectionType::Chests, e.params.LoosePair(1, glm::vec2(1)), e.params.LoosePair(3));
         }},
    }};

} // namespace
} // namespace highlight_effects
