#include "game/exchange/ExchangeReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/exchange/ExchangeSettings.h"
#include "game/persistence/record/UserData.h"

static PlayerStat ExchangeStat(const char* counter, const ExchangeInput& input, int card1, int card2) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = "exchange_towers";
    stat.gameMode = input.usesGems ? fmt::format("0_{}_0_0_0", -input.cost) : fmt::format("{}_0_0_0_0", -input.cost);
    stat.type2 = fmt::format("{}_{}_{}_{}", card1, input.count, card2, input.count);
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    return stat;
}

void Report::Exchanged(const ExchangeInput& input, int card1, int card2, int result) {
    PlayerStat stat = ExchangeStat(StatConsts::counterGrant, input, card1, card2);
    stat.endState = fmt::format("{}_{}", result, input.count);
    stat.SendEvent(StatConsts::search);
}

void Report::ExchangeUnaffordable(const ExchangeInput& input, int card1, int card2) {
    ExchangeStat("pinch", input, card1, card2).SendEvent("Registration Complete");
}
