/*
 * Asks EloBracketController for the predicted loss, puts the number into a translated sentence and
 * shows it in a popup that gets onContinue as its OK action. The sentence is passed as Final
 * because its text is already complete, unlike the title, which is a key.
 */
#include "game/opponents/rating/screens/EloWarningPopup.h"

#include "game/core/texts/LocalizationManager.h"
#include "game/opponents/rating/EloBracketController.h"
#include "game/ui/popups/GenericPopup.h"
#include "game/ui/shell/StandardUIController.h"

void DynamicDifficulty::EloWarningPopup::Open(std::function<void()> onContinue) {
    const std::string points = LocalizationManager::GetTextWithTag(
        "txtRatingPoints", {std::to_string(EloBracketController::Instance()->PredictEloLoss())});
    StandardUIController::ShowGenericPopup({.title = "txtRatingAtStake",
                                            .messages = {{LocText::Final(points)}},
                                            .onOk = std::move(onContinue),
                                            .titleColour = TitleColours::Red});
}
