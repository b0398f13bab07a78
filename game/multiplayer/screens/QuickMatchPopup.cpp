#include "game/multiplayer/screens/QuickMatchPopup.h"

#include "game/multiplayer/screens/CustomMatchForm.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<QuickMatchPopup> registeredQuickMatchPopup;

void QuickMatchPopup::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("titleText", titleText)("noteText", noteText)("boostedMatch", boostedMatch);
    f.Method("StartGame", this, &QuickMatchPopup::StartGame);
    f.Method("CustomMatch", this, &QuickMatchPopup::CustomMatch);
}

void QuickMatchPopup::Open(MatchType mode, const LocText& title, bool isBoosted,
                           std::function<void()> onButtonClicked) {
    auto& popup =
        *StandardUIController::Instance()->OpenWindow("multiplayer/QuickMatch")->GetComponent<QuickMatchPopup>();
    popup.matchMode = mode;
    popup.titleText->Show(title);
    popup.noteText->Show(mode == MatchType::MultiplayerCoop ? "txtCoopNote" : "txtQuickMatchNote");
    popup.boostedMatch->SetActive(isBoosted);
    popup.onButtonClicked = std::move(onButtonClicked);
}

void QuickMatchPopup::StartGame() {
    const auto search = std::exchange(onButtonClicked, nullptr);
    CloseWindow();
    if (search) search();
}

void QuickMatchPopup::CustomMatch() {
    CloseWindow();
    if (std::exchange(onButtonClicked, nullptr)) CustomMatchForm::Open(matchMode);
}
