#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/exchange/CardExchange.h"

#include <array>

namespace engine {
class CanvasGroup;
class Image;
class ScrollView;
} // namespace engine
class CountdownLabel;
class ExchangeAnimation;
class ExchangePlayerPrefab;
class ExchangeSelectedPlayer;
class LocalizedTMPro;

/// The window in which the player chooses two cards, sees the price and the possible results, and exchanges the cards.
class ExchangeController : public engine::Component {
public:
    /// Returns up to two cards, in the order that matters for fixed results.
    const CardExchange::Cards& SelectedPlayers() const { return selectedPlayers; }
    /// Selects a card. A third card takes the first slot, and pushes out the second card. Ignores cards of another
    /// rarity or with too few copies.
    void PlayerSelected(const PlayerInfoStatic& card);
    void SetPlayerOut(std::size_t slot);
    void ExchangeButtonClick();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    const ExchangeInput* CurrentInput() const;
    int CopiesLeft(const PlayerInfoStatic& card) const;
    bool ValidSelection(const PlayerInfoStatic& card) const;
    bool HasEnoughOf(const PlayerInfoStatic& card) const;

    void PopulateContainer();
    void SetTextInfo();
    void ShowSelection();
    void ShowResultAndCost(const ExchangeInput* input);
    void ExchangeContinuePopup();
    void ExchangeSelectedPlayers();
    void ShowResult(const PlayerInfoStatic& result, int count);

    CardExchange::Cards selectedPlayers;
    std::vector<engine::Ref<ExchangePlayerPrefab>> playerPrefabInstances;

    std::array<engine::Ref<ExchangeSelectedPlayer>, 2> slots;
    engine::Ref<engine::Image> resultFrame, currencyImage;
    engine::Ref<engine::CanvasGroup> costCanvasGroup;
    engine::Ref<LocalizedTMPro> resultRarity, costText, exchangesLeftText, noPlayersText;
    engine::Ref<CountdownLabel> eventEndsInText;
    engine::Ref<engine::SceneObject> previewWindowButton, exchangeResultContainer, cardGridContainer, noCardsContainer;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<ExchangeAnimation> exchangePlayersAnimation;
    engine::TemplateName exchangePlayerPrefab;
};
