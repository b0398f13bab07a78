#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/tween/Tween.h"
#include "game/core/texts/LocText.h"

class CinemaHearts;
class CinemaItem;
class CountdownLabel;
class LocalizedTMPro;
class PriceButton;

/// The cinema's page: nine curtains, three hearts, and the offer to open all curtains for gems.
class CinemaDisplayController : public engine::Component {
public:
    static void ShowCinemaPopup();
    /// Returns the title for the current theme.
    static LocText Title();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void UpdateEntries();
    /// Updates the hearts, the hint and the buttons. While the curtain that the player chose is still closed, this must
    /// wait, so that nothing is given away.
    void ShowState();
    void OnTileTapped(int slot);
    void ClaimAll();
    void Leave();

    engine::Ref<engine::SceneObject> rewardContainer, GameOverButton, revealOffer;
    engine::TemplateName rewardPrefab;
    engine::Ref<PriceButton> ClaimAllButton;
    engine::Ref<LocalizedTMPro> TitleText, hintText;
    engine::Ref<CountdownLabel> resetTimer;
    engine::Ref<CinemaHearts> hearts;

    std::vector<engine::Ref<CinemaItem>> activeCinemaItems;
    engine::Tween suspense;
};
