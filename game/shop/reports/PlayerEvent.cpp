/*
 * Builds analytics events for track rewards, special events and rewarded ads. Rewards arrive
 * through the subscription to `UserData::OnRewardGranted`, where TrackOf sorts out the source and
 * ReportTrackReward fills in the fields, while the PlayerEvent functions are called directly.
 * EconomyStat packs the amounts into one text, with spending negative. Wins and losses are read
 * from UserData when a report is made, so it has to go out before they are reset.
 */
#include "game/shop/reports/PlayerEvent.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/chests/ChestType.h"
#include "game/cards/inventory/Inventory.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

namespace {

/// Returns the label for reports, or an empty text for kinds of event without one.
std::string EventLabel(const char* pattern, EventID event) {
    const char* name = event == EventID::Draft     ? "draft"
                       : event == EventID::Feature ? "feature"
                       : event == EventID::Mirror  ? "mirror"
                                                   : nullptr;
    // `fmt::runtime` is needed because the pattern is a parameter. For Draft, "start_{}" becomes
    // "start_draft".
    return name != nullptr ? fmt::format(fmt::runtime(pattern), name) : "";
}

std::string WinsAndLosses(EventID event) {
    return fmt::format("{}_{}", UserData::Instance()->SpecialEventWins(event),
                       UserData::Instance()->SpecialEventLoses(event));
}

PlayerStat EconomyStat(const char* counter, std::string type, int coins, int gems, int tickets) {
    PlayerStat stat;
    stat.counter = counter;
    stat.type = std::move(type);
    // The positions are fixed, with zeros in the third and fifth: 30 gems and 2 tickets spent give
    // "0_-30_0_-2_0".
    stat.gameMode = fmt::format("{}_{}_0_{}_0", coins, gems, tickets);
    return stat;
}

struct RewardTrackFacts {
    std::string type, step;
    bool isPass = false, isSpecialEvent = false;
};

std::optional<RewardTrackFacts> TrackOf(const GrantedReward& granted) {
    const std::string step = std::to_string(granted.step);
    // For the special events, `step` carries the event's id. The other sources don't use this
    // value.
    const auto event = static_cast<EventID>(granted.step);
    switch (granted.source) {
    case RewardSource::TrophyRoad: // Coins and gems are only reported under their older names, "Gold" and "Gem".
        if (granted.line.rewardType == "Coins" || granted.line.rewardType == "Gems") return std::nullopt;
        return {{"trophy_road", step}};
    // The suffix tells the two pass tracks apart: step 14 is "14_0" here and "14_1" for
    // BattlePassVIP.
    case RewardSource::BattlePass: return {{"battle_pass", step + "_0", true}};
    case RewardSource::BattlePassVIP: return {{"battle_pass", step + "_1", true}};
    case RewardSource::DailyCheckIn: return {{"daily_check_in", step}};
    case RewardSource::PointEvent: return {{"point_event", step}};
    case RewardSource::Draft:
    case RewardSource::Feature:
    case RewardSource::Mirror: return {{EventLabel("{}_claim", event), WinsAndLosses(event), false, true}};
    default: return std::nullopt;
    }
}

/// Reports a reward from a track, such as the trophy road. Chests report their contents separately. Outside the pass,
/// the dashboards expect tickets in the field for gems.
void ReportTrackReward(const GrantedReward& granted) {
    const auto track = TrackOf(granted);
    if (!track) return;
    const RewardLine& line = granted.line;
    const bool isCosmetic = line.Is("Emote") || line.Is("Avatar");
    // Gems come from what was granted, not from the line, so a cosmetic whose grant contains gems
    // reports them too, except in special events.
    int gems = line.Is("Gems") || (isCosmetic && !track->isSpecialEvent) ? granted.goods.Gems() : 0, tickets = 0;
    if (line.Is("EventTicket")) {
        gems = track->isPass ? 0 : line.amount;
        // Outside the pass, the line's id takes the field for tickets, and a negative one becomes
        // 0.
        tickets = track->isPass ? line.amount : std::max(line.Id(), 0);
    }

    PlayerStat stat =
        EconomyStat(StatConsts::counterGrant, track->type, line.Is("Coins") ? line.amount : 0, gems, tickets);
    stat.type2 = track->step;
    // A cosmetic's id counts only if the granted goods contain that kind, otherwise it is -1. A
    // granted emote 7 gives "7_-1".
    const auto idIfNew = [&](const char* kind) { return line.Is(kind) && granted.goods.Find(kind) ? line.Id() : -1; };
    stat.bossInfo = fmt::format("{}_{}", idIfNew("Emote"), idIfNew("Avatar"));
    // The card is taken from the first granted item and the number from the line, so `goods` must
    // not be empty here.
    if (line.Is("Card")) stat.endState = CardGrants::GetEndStateCardString({{granted.goods.at(0).Id(), line.amount}});
    if (line.Is("Chest")) stat.currentLevel = static_cast<int>(Chests::ParseChestType(line.rewardId).value());
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::search);
}

const engine::PermanentSubscription reportingTrackRewards(UserData::OnRewardGranted, &ReportTrackReward);

} // namespace

void PlayerEvent::StartSpecialEvent(EventID event, int gems, int tickets) {
    // Clamped before the sign is turned, so a negative price can't show up as income: 30 gems and
    // -1 tickets give "0_-30_0_0_0".
    PlayerStat stat = EconomyStat(StatConsts::counterGrant, EventLabel("start_{}", event), 0, -std::max(gems, 0),
                                  -std::max(tickets, 0));
    stat.price = -1;
    stat.SendEvent(StatConsts::search);
}

void PlayerEvent::RetrySpecialEvent(EventID event, int gems) {
    PlayerStat stat = EconomyStat(StatConsts::counterGrant, EventLabel("retry_{}", event), 0, -gems, 0);
    stat.type2 = WinsAndLosses(event);
    stat.price = -1;
    stat.SendEvent(StatConsts::search);
}

void PlayerEvent::StartSpecialEventPinch(EventID event, int gems) {
    // Nothing was paid, so the price stays positive, unlike in StartSpecialEvent.
    PlayerStat stat = EconomyStat("pinch", "start_special_event", 0, gems, 0);
    stat.gameMode2 = std::to_string(static_cast<int>(event));
    stat.SendEvent(StatConsts::registrationComplete);
}

void PlayerEvent::RetrySpecialEventPinch(EventID event, int gems) {
    PlayerStat stat = EconomyStat("pinch", "retry_special_event", 0, gems, 0);
    stat.type2 = WinsAndLosses(event);
    stat.gameMode2 = engine::NameOf(event);
    stat.SendEvent(StatConsts::registrationComplete);
}

void PlayerEvent::RetireFromSpecialEvent(EventID event) {
    PlayerStat stat;
    stat.counter = "retire";
    stat.type = "retire_special_event";
    stat.type2 = WinsAndLosses(event);
    stat.gameMode = GetUserRosterForTaxonomy(event);
    stat.gameMode2 = std::to_string(static_cast<int>(event));
    stat.SendEvent(StatConsts::achievement);
}

std::string PlayerEvent::GetUserRosterForTaxonomy(EventID event) {
    std::string text = "playerroster";
    // Without a roster, the loop has nothing to do and the text remains "playerroster".
    for (const RosterCard& each :
         UserData::Instance()->GetSpecialEventPlayerRoster(event).value_or(std::vector<RosterCard>())) {
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(each.card);
        // Cards that the inventory doesn't know or that have no levels are left out, so the text
        // can list fewer cards than the roster.
        if (card != nullptr && !card->stats[0].levels.empty())
            text += fmt::format("_{}_{}", card->id, card->stats[0].At(each.level));
    }
    return text;
}

void PlayerEvent::AdRewarded(const std::string& rewardType) {
    PlayerStat stat;
    stat.counter = "display_ad_rewarded_shown";
    stat.gameMode = rewardType;
    stat.SendEvent(StatConsts::adView);
}
