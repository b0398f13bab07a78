#include "game/ads/screens/AdOffer.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/core/NbGameManager.h"
#include "game/economy/Price.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/shell/WindowButton.h"
#include "game/ui/widgets/PriceButton.h"

#include <fmt/core.h>

/// Says when there will be new co-op matches, and offers them earlier.
class CoopPopup : public engine::Component {
public:
    int gemCost = 30; ///< Price of a full refill.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("gemCost", gemCost)("countdownTime", countdownTime)("gemCostText", gemCostText)("gemGivesText", gemGivesText);
        f("watchAdContainer", watchAdContainer)("getKorvanePassContainer", getKorvanePassContainer);
        f("getKorvanePassButton", getKorvanePassButton);
        f.Method("SpendGem", this, &CoopPopup::SpendGem);
        f.Method("AdReward", this, &CoopPopup::AdReward);
    }

    void OnStart() override {
        if (!StandardUIController::Available()) return SetEnabled(false);
        StandardUIController::Instance()->OnPageChanged.Subscribe(this, [this](StandardMenuPage) { Close(); });
        gemCostText->SetText(PriceButton::TextOf(Price::Gems(gemCost)));
        gemGivesText->Show({"txtPlusGames", {std::to_string(CoopEntries::Maximum())}});
        watchAdContainer->SetActive(AdOffer::IsReady());
        getKorvanePassContainer->SetActive(getKorvanePassButton->HasWindow() &&
                                           CoopEntries::Maximum() != FlagFields::coopPlaysWithPremium);
    }

    void OnUpdate() override {
        if (CoopEntries::Count() > 0) return Close();
        const auto seconds =
            static_cast<std::int64_t>(CoopEntries::NextRefresh().SecondsSince(NbGameManager::GetUtcNow()));
        if (seconds < 0 || std::exchange(shownSeconds, seconds) == seconds) return;
        const auto minutes = seconds / 60;
        const LocText wait = minutes >= 60
                                 ? LocText("txtWaitHours", {std::to_string(minutes / 60), std::to_string(minutes % 60)})
                                 : LocText("txtWaitMinutes", {std::to_string(minutes), std::to_string(seconds % 60)});
        countdownTime->SetText(fmt::format("{} <color=#FFCD00>{}", wait.Get(), gemGivesText->Text()));
    }

private:
    void Close() {
        SetEnabled(false);
        GetComponent<NbWindow>()->CloseWindow();
    }

    void SpendGem() {
        if (!IsEnabled()) return; // a second tap, while it closes
        Close();
        const Price price = Price::Gems(gemCost);
        if (price.IsUnaffordable()) {
            Report::CoopRefillUnaffordable();
            return StandardUIController::Instance()->ShowPinchPopup(true);
        }
        Report::CoopRefilled(gemCost);
        if (Pay(price)) CoopEntries::IncreaseCoopCount(CoopEntries::Maximum());
    }

    void AdReward() {
        if (!IsEnabled()) return;
        Close();
        AdOffer::Play("coop", [](bool isRewarded) {
            if (isRewarded) CoopEntries::IncreaseCoopCount(1);
        });
    }

    engine::Ref<LocalizedTMPro> countdownTime, gemCostText, gemGivesText;
    engine::Ref<engine::SceneObject> watchAdContainer, getKorvanePassContainer;
    engine::Ref<WindowButton> getKorvanePassButton;
    std::int64_t shownSeconds = -1;
};

static const engine::Registered<CoopPopup> registeredCoopPopup;
