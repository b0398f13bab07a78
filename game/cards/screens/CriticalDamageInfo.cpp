#include "game/cards/screens/CriticalDamageInfo.h"

#include "game/persistence/record/UserData.h"
#include "game/ui/localization/AmountText.h"
#include "game/menu/shell/StandardUIController.h"

static const engine::Registered<CriticalDamageInfo> registeredCriticalDamageInfo;

void CriticalDamageInfo::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("ShowCriticalMultiplierInfoWindow", this, &CriticalDamageInfo::ShowCriticalMultiplierInfoWindow);
}

void CriticalDamageInfo::ShowCriticalMultiplierInfoWindow() {
    const std::string percent = PercentText(UserData::Instance()->CurrentCriticalMultiplier());
    StandardUIController::ShowGenericPopup(
        {.title = "txtCriticalDamage",
         .messages = {{{"CriticalMessage0", {percent}}, engine::Picture("Icons/damage")},
                      {"CriticalMessage1", engine::Picture("Icons/special")},
                      {"CriticalMessage2", engine::Picture("Icons/upgrade")}},
         .okText = "txtGotItBtn",
         .callCancelOnTapOff = false});
}
