#include "game/exchange/screens/ExchangeController.h"

#include "engine/core/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/AmountText.h"
#include "game/exchange/screens/ExchangeAnimation.h"
#include "game/exchange/screens/ExchangePlayerPrefab.h"
#include "game/exchange/screens/ExchangeSelectedPlayer.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

static const engine::Registered<ExchangeController> registeredExchangeController;

void ExchangeController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("selectedPlayer1", slots[0])("selectedPlayer2", slots[1])("resultFrame", resultFrame)("resultRarity",
                                                                                            resultRarity);
    f("previewWindowButton", previewWindowButton)("exchangeResultContainer", exchangeResultContainer);
    f("costCanvasGroup", costCanvasGroup)("currencyImage", currencyImage)("costText", costText);
    f("eventEndsInText", eventEndsInText)("exchangesLeftText", exchangesLeftText)("noPlayersText", noPlayersText);
    f("cardGridContainer", cardGridContainer)("noCardsContainer", noCardsContainer)("scrollRect", scrollRect);
    f("exchangePlayerPrefab", exchangePlayerPrefab)("exchangePlayersAnimation", exchangePlayersAnimation);
    f.Method("ExchangeButtonClick", this, &ExchangeController::ExchangeButtonClick);
    f.Method("SetPlayerOut", this, &ExchangeController::SetPlayerOut);
}

void ExchangeController::OnStart() {
    PopulateContainer();
    SetTextInfo();
    UserData::OnExchangeCountChange.Subscribe(this, &ExchangeController::SetTextInfo);
    eventEndsInText->CountTo(CardExchange::IsExchangeOpen().until);
}

void ExchangeController::SetTextInfo() {
    exchangesLeftText->Show({"txtExchangesLeft", {std::to_string(CardExchange::RemainingExchanges())}});
}

// ---------------------------------------------------------------- choosing

void ExchangeController::PopulateContainer() {
    selectedPlayers.clear();
    for (const auto& tile : std::exchange(playerPrefabInstances, {})) engine::Destroy(tile->object);
    for (const PlayerInfoStatic* card : CardExchange::GetExchangeablePlayers()) {
        auto* tile =
            engine::Instantiate(*exchangePlayerPrefab, cardGridContainer.Get())->GetComponent<ExchangePlayerPrefab>();
        tile->object->name = fmt::format("Card{}", card->id);
        tile->SetPlayer(*card, card->CardCount());
        tile->Button().onClick.Subscribe(this, [this, card] { PlayerSelected(*card); });
        playerPrefabInstances.push_back(tile);
    }
    const bool hasCards = !playerPrefabInstances.empty();
    exchangeResultContainer->SetActive(hasCards);
    noCardsContainer->SetActive(!hasCards);
    noPlayersText->Show({"txtExchangeCollectCopies", {ExchangeSettings::Current().GetInputsString()}});
    scrollRect->SetNormalizedPosition(1, 1);
    ShowSelection();
}

const ExchangeInput* ExchangeController::CurrentInput() const {
    return selectedPlayers.empty() ? nullptr : ExchangeSettings::Current().InputFor(selectedPlayers.front()->rarity);
}

int ExchangeController::CopiesLeft(const PlayerInfoStatic& card) const {
    const ExchangeInput* input = CurrentInput();
    return card.CardCount() -
           (input != nullptr ? input->count * static_cast<int>(std::ranges::count(selectedPlayers, &card)) : 0);
}

bool ExchangeController::ValidSelection(const PlayerInfoStatic& card) const {
    return selectedPlayers.empty() || selectedPlayers.front()->rarity == card.rarity;
}

bool ExchangeController::HasEnoughOf(const PlayerInfoStatic& card) const {
    const ExchangeInput* input = ExchangeSettings::Current().InputFor(card.rarity);
    return input != nullptr && CopiesLeft(card) >= input->count;
}

void ExchangeController::PlayerSelected(const PlayerInfoStatic& card) {
    if (!ValidSelection(card) || !HasEnoughOf(card)) return;
    if (selectedPlayers.size() == slots.size()) selectedPlayers = {&card, selectedPlayers.front()};
    else selectedPlayers.push_back(&card);
    ShowSelection();
}

void ExchangeController::SetPlayerOut(std::size_t slot) {
    if (slot >= selectedPlayers.size()) return ToasterManager::Toast("txtExchangeSelect");
    selectedPlayers.erase(selectedPlayers.begin() + static_cast<std::ptrdiff_t>(slot));
    ShowSelection();
}

void ExchangeController::ShowSelection() {
    const ExchangeInput* input = CurrentInput();
    if (input == nullptr) selectedPlayers.clear(); // a tester may have changed the settings
    for (const auto& tile : playerPrefabInstances) {
        const PlayerInfoStatic& card = *tile->Player();
        tile->ShowChoice(CopiesLeft(card), HasEnoughOf(card), ValidSelection(card),
                         std::ranges::count(selectedPlayers, &card) > 0);
    }
    for (std::size_t slot = 0; slot < slots.size(); ++slot)
        slots[slot]->Show(slot < selectedPlayers.size() ? selectedPlayers[slot] : nullptr, input);
    ShowResultAndCost(input);
}

void ExchangeController::ShowResultAndCost(const ExchangeInput* input) {
    costCanvasGroup->alpha = input != nullptr ? 1 : 0.5f;
    currencyImage->SetPicture(input != nullptr && input->usesGems ? "Icons/gem" : "Icons/coin");
    costText->SetText(input != nullptr ? "x" + GroupedText(input->cost) : "x??");
    previewWindowButton->SetActive(input != nullptr);
    resultRarity->object->SetActive(input != nullptr);
    if (input == nullptr) return;
    resultFrame->SetPicture("UI/card_" + engine::text::Lower(input->rarity));
    resultRarity->SetText(fmt::format("x{} {}", input->count, LocText("ExchangeRandom" + input->rarity).Get()));
}

// ---------------------------------------------------------------- exchanging

void ExchangeController::ExchangeButtonClick() {
    if (!NbGameManager::ConnectionCheck()) return;
    if (CardExchange::RemainingExchanges() < 1) ToasterManager::Toast("txtNoExchangesLeft");
    else if (selectedPlayers.size() == slots.size() && CurrentInput() != nullptr) ExchangeContinuePopup();
    else ToasterManager::Toast("txtSelectTowersToExchange");
}

void ExchangeController::ExchangeContinuePopup() {
    const ExchangeInput& input = *CurrentInput();
    const std::string count = std::to_string(input.count);
    const LocText question("txtPayToExchange", {GroupedText(input.cost), input.usesGems ? "<sprite=0>" : "<sprite=1>",
                                                selectedPlayers[0]->Name(), selectedPlayers[1]->Name(), count,
                                                LocText("txt" + input.rarity).Get()});
    const auto confirm = [self = engine::Ref(this)] {
        if (self) self->ExchangeSelectedPlayers();
    };
    StandardUIController::ShowGenericPopup(
        {.title = "txtExchangeTower",
         .messages = {{question, engine::Picture("Icons/rarity_" + engine::text::Lower(input.rarity))},
                      {{"txtRememberExchange", {count}}}},
         .okText = "txtYes",
         .cancelText = "txtNotNow",
         .onOk = confirm,
         .costs = true});
}

void ExchangeController::ExchangeSelectedPlayers() {
    using enum CardExchange::Outcome;
    if (selectedPlayers.size() != slots.size() || CurrentInput() == nullptr) return;
    const ExchangeInput input = *CurrentInput();
    const auto [outcome, result] = CardExchange::Exchange(*selectedPlayers[0], *selectedPlayers[1]);
    const engine::Ref<NbWindow> window = GetComponent<NbWindow>();
    switch (outcome) {
    case Done:
        window->OverrideCanNativeClose(false);
        exchangePlayersAnimation->Play(*selectedPlayers[0], *selectedPlayers[1], *result, input.count,
                                       [this, result = result, count = input.count] { ShowResult(*result, count); });
        return PopulateContainer();
    case Unaffordable:
        return StandardUIController::Instance()->ShowPinchPopup(input.usesGems, [window] {
            if (window) window->CloseWindow();
        });
    case NoResult:
        return StandardUIController::ShowGenericPopup(
            {.title = "txtCantExchange", .messages = {{"txtUnableToExchange"}}, .okText = "txtOkay"});
    case TooFewCopies: return PopulateContainer();
    case NoneLeft: return ToasterManager::Toast("txtNoExchangesLeft");
    case Closed: return ToasterManager::Toast("txtExchangeIsOver");
    }
}

void ExchangeController::ShowResult(const PlayerInfoStatic& result, int count) {
    GetComponent<NbWindow>()->OverrideCanNativeClose(true);
    StandardUIController::ShowRewardPopup(
        {.goods = {RewardLine::Card(result.id, count)}, .title = "txtExchangeResult"});
}
