#include "game/cinema/AdCinema.h"
#include "game/cinema/screens/CinemaDisplayController.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/sales/screens/OfferCarouselItems.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/widgets/CountdownLabel.h"

/// The cinema's card in the shop, which opens it. Also updates the cinema's item in the home page's carousel. The card
/// is inactive while the cinema isn't available.
class ShopCardAdCinema : public engine::Component {
public:
    bool disabled = false;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("disabled", disabled)("titleText", titleText)("resetTimer", resetTimer)("openTxtTag", openTxtTag);
        f.Method("OpenAdCinema", this, &ShopCardAdCinema::OpenAdCinema);
    }

    void OnCreate() override {
        AdCinema::onEntriesUpdated.Subscribe(this, &ShopCardAdCinema::UpdateDisplay);
        UserData::OnTrophyChange.Subscribe(this, &ShopCardAdCinema::UpdateDisplay);
    }
    void OnStart() override { UpdateDisplay(); }

private:
    void OpenAdCinema() { CinemaDisplayController::ShowCinemaPopup(); }

    void UpdateDisplay() {
        object->SetActive(!disabled && AdCinema::AdCinemaVisible());
        CinemaOfferCarouselItem::ShowInCarousel(object->IsActiveSelf(),
                                                [] { CinemaDisplayController::ShowCinemaPopup(); });
        if (!object->IsActiveSelf()) return;
        if (titleText) titleText->Show(CinemaDisplayController::Title());
        const auto nextShow = AdCinema::IsPathFinished() ? std::optional(AdCinema::NextReset()) : std::nullopt;
        CinemaOfferCarouselItem::ShowWait(nextShow);
        if (nextShow) return resetTimer->CountTo(*nextShow);
        resetTimer->Stop();
        resetTimer->GetComponent<LocalizedTMPro>()->Show(openTxtTag);
    }

    engine::Ref<LocalizedTMPro> titleText;
    engine::Ref<CountdownLabel> resetTimer;
    std::string openTxtTag; ///< Shown instead of the countdown while the player has something to do.
};

static const engine::Registered<ShopCardAdCinema> registeredShopCardAdCinema;
