#include "game/exchange/CardExchange.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/core/NbGameManager.h"
#include "game/economy/Rewards.h"
#include "game/exchange/ExchangeReports.h"
#include "game/notifications/NotificationSetup.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "game/stats/GameStatTracker.h"

namespace {

/// Returns nullptr unless the player may give this card and has enough copies to give it `times` times.
const ExchangeInput* InputToGive(const PlayerInfoStatic& card, int times) {
    const ExchangeInput* input = ExchangeSettings::Current().InputFor(card.rarity);
    const bool may = input != nullptr && UserData::Instance()->Arena() >= input->minArena && !card.IsLocked() &&
                     card.CardCount() >= times * input->count;
    return may ? input : nullptr;
}

} // namespace

bool CardExchange::IsExchangeEnabled() { return ExchangeSettings::Current().settings.exchangeEnabled; }

CardExchange::Opening CardExchange::IsExchangeOpen() {
    const engine::DateTime today = NbGameManager::GetUtcNow().Midnight();
    const int daysToGo = (ExchangeSettings::Current().settings.exchangeDayOfWeek - today.DayOfWeek() + 7) % 7;
    return {daysToGo == 0, today.AddDays(std::max(daysToGo, 1))};
}

int CardExchange::RemainingExchanges() {
    UserData& user = *UserData::Instance();
    if (user.ExchangeCount() > 0) user.ResetExchangeCount(); // does nothing if the count is from today
    return std::max(0, ExchangeSettings::Current().settings.exchangeUses - user.ExchangeCount());
}

CardExchange::Cards CardExchange::GetExchangeablePlayers() {
    Cards cards = Inventory::Instance()->playerInfoStatic;
    std::erase_if(cards, [](const auto* card) { return InputToGive(*card, 1) == nullptr; });
    std::ranges::stable_sort(cards, std::greater(),
                             [](const auto* card) { return RarityInfo::Of(card->rarity).Order(); });
    if (cards.size() == 1 && InputToGive(*cards.front(), 2) == nullptr) return {};
    return cards;
}

CardExchange::Cards CardExchange::PossibleResults(const Cards& chosen) {
    if (chosen.empty()) return {};
    const ExchangeSettings& exchange = ExchangeSettings::Current();
    const std::vector<int> ids{chosen.front()->id, chosen.back()->id};
    const ExchangeOutput* fixed = chosen.size() == 2 ? exchange.OutputFor(ids[0], ids[1]) : nullptr;
    Cards results;
    if (fixed != nullptr) {
        for (const int id : fixed->playersOut)
            if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(id)) results.push_back(card);
    } else if (const CardPool* pool = CardPools::GetPool(exchange.settings.cardPool)) {
        for (const CardPool::Weighted& each : pool->Candidates(chosen.front()->rarity, false))
            if (std::ranges::count(ids, each.card->id) == 0) results.push_back(each.card);
    }
    return results;
}

CardExchange::Result CardExchange::Exchange(const PlayerInfoStatic& card1, const PlayerInfoStatic& card2) {
    if (!IsExchangeEnabled() || !IsExchangeOpen().isOpen) return {Outcome::Closed};
    if (RemainingExchanges() < 1) return {Outcome::NoneLeft};
    const int times = &card1 == &card2 ? 2 : 1;
    const ExchangeInput* input = InputToGive(card1, times);
    if (input == nullptr || InputToGive(card2, times) != input) return {Outcome::TooFewCopies};
    if (input->GetPrice().IsUnaffordable()) {
        Report::ExchangeUnaffordable(*input, card1.id, card2.id);
        return {Outcome::Unaffordable};
    }
    const PlayerInfoStatic* result = ExchangeSettings::Current().GetOutputPlayer(card1, card2);
    if (result == nullptr) return {Outcome::NoResult};
    if (!Pay(input->GetPrice())) return {Outcome::Unaffordable};

    UserData& user = *UserData::Instance();
    user.SetExchangeCount(user.ExchangeCount() + 1);
    Inventory::Instance()->RemoveCards(card1, input->count);
    Inventory::Instance()->RemoveCards(card2, input->count);
    Rewards::GrantSilently({RewardLine::Card(result->id, input->count)}, RewardSource::MagicalExchange);
    Report::Exchanged(*input, card1.id, card2.id, result->id);
    GameStatTracker::UseMagicalExchange();
    FileSave::RequestUploadOfAll();
    return {Outcome::Done, result};
}

void CardExchange::ScheduleReminder() {
    constexpr const char* type = "ExchangeOpen";
    constexpr double minMinutesAhead = 5;
    NotificationsManager::CancelNotification(type);
    const auto [isOpen, until] = IsExchangeOpen();
    if (!IsExchangeEnabled() || isOpen || until <= NbGameManager::GetUtcNow().AddMinutes(minMinutesAhead)) return;
    NotificationsManager::ScheduleNotification(
        until, {type, "notifMagicalExchangeTitle", "notifMagicalExchangeMessage", NotificationSetup::exchangeChannel});
}
