/*
 * Opens a report form about the match's opponent and reacts to its result. Whether the button
 * appears is decided once, in OnStart; after that, the form's event sets it.
 */
#include "game/social/reporting/screens/ReportUserButton.h"

#include "engine/scene/Layout.h"
#include "game/battle/match/GameController.h"
#include "game/core/texts/LocText.h"
#include "game/social/reporting/screens/UIReportWindow.h"
#include "game/ui/notices/Ticker.h"

static const engine::Registered<ReportUserButton> registeredReportUserButton;

void ReportUserButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("windowParent", windowParent).Method("ShowReportWindow", this, &ReportUserButton::ShowReportWindow);
}

void ReportUserButton::OnStart() {
    object->SetActive(GameController::CountsForPlayer() && !GameController::IsTutorialGame());
}

void ReportUserButton::ShowReportWindow() {
    // While a form exists, further taps do nothing.
    if (window) return;
    window = engine::Instantiate(engine::Layout::Template("social/ReportWindow"), windowParent.Get());
    auto& form = *window->GetComponent<UIReportWindow>();
    form.SetOpponentInformation(GameController::match.opponent);
    form.ReportButtonClicked.Subscribe(this, [this](bool isSent) {
        Ticker::Show(isSent ? "txtReportWindowThx" : "txtReportWindowErr", 3);
        // An empty form reports false, which keeps the button visible for another attempt.
        object->SetActive(!isSent);
    });
}
