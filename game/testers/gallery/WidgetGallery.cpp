/*
 * Drives a page on which testers try dialogs, pickers, a pinch pop-up, an exchange table, the
 * bottom bar and screen rotation. Two tester actions open this page and a layout gallery from the
 * main menu. `Describe` publishes the handlers by name, and most of them write their outcome into
 * `answerText`. While the page is open it may allow landscape, which `OnDestroy` takes back.
 */
#include "game/testers/gallery/WidgetGallery.h"

#include "engine/ui/Label.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/legacy/RosterSectionDeprecated.h"
#include "game/core/testers/Option.h"
#include "game/exchange/ExchangeRewardCatalog.h"
#include "game/ui/layout/BottomBar.h"
#include "game/ui/layout/ScreenOrientationSwitcher.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/popups/PinchPopUp.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<WidgetGallery> registeredWidgetGallery;
static const testers::Action galleryAction{
    "Screens",
    "OpenWidgetGallery",
    [] { StandardUIController::Instance()->OpenWindow("gallery/WidgetGallery"); },
    {.needs = &StandardUIController::MainMenuActive, .closes = true}};

static const testers::Action openLayoutGalleryAction{
    "Screens",
    "OpenLayoutGallery",
    [] { StandardUIController::Instance()->OpenWindow("gallery/LayoutGallery"); },
    {.needs = &StandardUIController::MainMenuActive, .closes = true}};

void WidgetGallery::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("answerText", answerText)("pinch", pinch)("positions", positions)("bottomBarPlace", bottomBarPlace);
    f.Method("OpenThreeButtons", this, &WidgetGallery::OpenThreeButtons)
        .Method("ShowPinch", this, &WidgetGallery::ShowPinch);
    f.Method("OpenDatePicker", this, &WidgetGallery::OpenDatePicker)
        .Method("OpenTimePicker", this, &WidgetGallery::OpenTimePicker);
    f.Method("DrawExchangeResult", this, &WidgetGallery::DrawExchangeResult);
    f.Method("ToggleGestureBar", this, &WidgetGallery::ToggleGestureBar)
        .Method("TurnScreen", this, &WidgetGallery::TurnScreen);
}

void WidgetGallery::OnStart() {
    // Without a loaded inventory there is no roster to show. This return also skips the landscape
    // setting below.
    if (!Inventory::FinishedLoading()) return;
    for (const auto& [type, card] : RosterSectionDeprecated::GetCurrentRoster()) positions->UpdateSelected(*card);
    // The menu stays in portrait in any window. On this page, the window's shape decides.
    if (ScreenOrientationSwitcher::Available()) ScreenOrientationSwitcher::Instance()->allowLandscape = true;
}

void WidgetGallery::OnDestroy() {
    if (!ScreenOrientationSwitcher::Available()) return;
    ScreenOrientationSwitcher::Instance()->allowLandscape = false;
    // Needed only after `TurnScreen`, which forces an orientation that would otherwise outlast the
    // page.
    if (hasTurnedScreen) ScreenOrientationSwitcher::SetOrientation(ScreenOrientationSwitcher::Choice::Automatic);
    // This comes last, so that the switcher reacts with landscape forbidden and the forced
    // orientation gone.
    ScreenOrientationSwitcher::Instance()->OnRectChanged();
}

void WidgetGallery::TurnScreen() {
    using enum ScreenOrientationSwitcher::Choice;
    // The flag stays set even if a second tap turns the screen back, because that too is a forced
    // orientation.
    hasTurnedScreen = true;
    ScreenOrientationSwitcher::SetOrientation(ScreenOrientationSwitcher::isVertical ? Landscape : Portrait);
}

std::function<void()> WidgetGallery::Tell(std::string answer) {
    // Captures the label and the text but not `this`, since the answer may come after the page is
    // gone. The check then skips the missing label.
    return [label = answerText, answer = std::move(answer)] {
        if (label) label->SetText(answer);
    };
}

void WidgetGallery::OpenThreeButtons() {
    NativeDialog::OpenDialogFormatted("txtConnectionError", "", "txtConnectionErrorCode", "42", "txtYes", "txtLater",
                                      "txtNo", Tell("Accepted"), Tell("Put off"), Tell("Declined"));
}

// `pattern` is kept as a bare pointer, so pass string literals, which outlive the dialog.
static NativeDialog::Picked TellPick(engine::Ref<engine::Label> label, const char* pattern) {
    return [label, pattern](engine::DateTime picked) {
        if (label) label->SetText(picked.Format(pattern));
    };
}

void WidgetGallery::OpenDatePicker() {
    // The question mark tells the two callbacks apart: for the starting date, the first writes
    // "2024-01-31?" and the second "2024-01-31".
    NativeDialog::OpenDatePicker(2024, 1, 31, TellPick(answerText, "%F?"), TellPick(answerText, "%F"));
}
void WidgetGallery::OpenTimePicker() {
    NativeDialog::OpenTimePicker(TellPick(answerText, "%R?"), TellPick(answerText, "%R"));
}

void WidgetGallery::ShowPinch() {
    // Only the first callback closes the pop-up here. The second just writes its answer.
    pinch->SetActivePinchPopUp(
        true, [this] { pinch->SetActivePinchPopUp(false); }, Tell("To the shop"));
}

void WidgetGallery::DrawExchangeResult() {
    const auto& cards = Inventory::Instance()->playerInfoStatic;
    // The single entry turns cards 0 and 1, in this order, into card 2. The label shows the result
    // for that order and then for the reverse, which the table doesn't list. `at` throws if one of
    // the two cards is missing.
    const ExchangeRewardCatalog table{{{.playerIn1 = 0, .playerIn2 = 1, .playerOut = 2}}};
    const auto result = [&](int first, int second) {
        const PlayerInfoStatic* card = table.GetExchangeResult(*cards.at(first), *cards.at(second));
        return card != nullptr ? card->Name() : "nothing";
    };
    answerText->SetText(fmt::format("By the table: {}. Drawn: {}.", result(0, 1), result(1, 0)));
}

void WidgetGallery::ToggleGestureBar() {
    // The flag must change before the bar is built anew, so that the new bar starts with the new
    // value. It is static and keeps that value after the page closes.
    BottomBar::deviceHasGestureBar = !BottomBar::deviceHasGestureBar;
    engine::Destroy(bottomBarPlace->Child(0));
    engine::Instantiate(engine::Layout::Template("gallery/BottomBar"), bottomBarPlace.Get());
}
