#include "game/analytics/ProgressReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"

void Report::NewPlayer() {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = "new_user";
    stat.SendEvent(StatConsts::joinGroup);
}

void Report::MilestoneReached(const std::string& milestone) { PlayerStat().SendEvent(milestone); }

void Report::SeasonChanged(int from, int to, bool hadPass, int trophies) {
    PlayerStat stat;
    stat.counter = "season_change";
    stat.type = std::to_string(from);
    stat.type2 = std::to_string(to);
    stat.gameMode = hadPass ? "True" : "False";
    stat.gameMode2 = std::to_string(trophies);
    stat.SendEvent(StatConsts::tutorialComplete);
}

void Report::BonusBankPaid(std::int64_t bonusTiers, int coins) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "battle_pass_bonus_bank";
    stat.type2 = std::to_string(bonusTiers);
    stat.gameMode = std::to_string(coins);
    stat.SendEvent(StatConsts::search);
}

void Report::SpecialEventReplaced(const std::string& event, const std::string& oldEdition,
                                  const std::string& liveEdition) {
    PlayerStat stat;
    stat.counter = "event";
    stat.type = "force_finish_special_event";
    stat.gameMode = event;
    stat.gameMode2 = oldEdition;
    stat.endState = liveEdition;
    stat.SendEvent(StatConsts::achievement);
}

void Report::PushGrantCollected(int coins, int gems, int cardId) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "push_notification";
    stat.gameMode = fmt::format("{}_{}_0", coins, gems);
    stat.endState = std::to_string(cardId);
    stat.SendEvent(StatConsts::search);
}

void Report::SpecialEventsReset(const std::map<std::string, int>& history) {
    PlayerStat stat;
    stat.counter = "bug_track";
    stat.type = "events_reset";
    for (const auto& [uniqueId, starts] : history)
        stat.gameMode += fmt::format("{}_{}_", uniqueId.substr(0, 4), starts);
    stat.SendEvent(StatConsts::tutorialComplete);
}
