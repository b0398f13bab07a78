/*
 * Fills a form with the opponent's details and sends what the player enters, at most once per
 * window. SetOpponentInformation must come before SendReport, because it builds the subject under
 * which the report is tracked.
 */
#include "game/social/reporting/screens/UIReportWindow.h"

#include "engine/core/Text.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchReports.h"
#include "game/cosmetics/screens/AvatarPrefab.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"

static const engine::Registered<UIReportWindow> registeredUIReportWindow;

void UIReportWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("opponentAvatar", opponentAvatar)("opponentName", opponentName)("reportReasons", reportReasons);
    f("reportDescription", reportDescription).Method("SendReport", this, &UIReportWindow::SendReport);
}

void UIReportWindow::SetOpponentInformation(const MatchSide& opponent) {
    subject = fmt::format("{}_{}", opponent.name, opponent.trophies);
    TextStyles::ShowUsername(*opponentName, opponent.name, opponent.isVip);
    opponentAvatar->Init(ArenaCatalog::Current().showAvatar ? opponent.avatar : 0, {.trophies = opponent.trophies});
}

void UIReportWindow::SendReport() {
    if (isSent) return;
    static constexpr std::array names{"name/", "cheat/", "troll/"};
    std::string reasons;
    // Toggles and names are matched by index, so both must keep the same order. With the first and
    // third switched on, the result is "name/troll/".
    for (std::size_t i = 0; i < names.size(); ++i)
        if (reportReasons[i]->IsOn()) reasons += names[i];

    // Spaces alone don't count as a description. A ticked reason is enough without one: "cheat/"
    // is then sent as "cheat/_".
    isSent = !reasons.empty() || !engine::text::Trim(reportDescription->Text()).empty();
    if (isSent) Report::TrackReportGameInfo(subject, reasons + '_' + reportDescription->Text());
    ReportButtonClicked(isSent);
    // Closing comes last, so subscribers hear the result first.
    if (isSent) GetComponent<NbWindow>()->CloseWindow();
}
