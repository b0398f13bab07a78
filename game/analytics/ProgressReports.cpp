#include "game/analytics/ProgressReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"

void Report::MilestoneReached(const std::string& milestone) { PlayerStat().SendEvent(milestone); }

void Report::PushGrantCollected(int coins, int gems, int cardId) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "push_notification";
    stat.gameMode = fmt::format("{}_{}_0", coins, gems);
    stat.endState = std::to_string(cardId);
    stat.SendEvent(StatConsts::search);
}

// ---------------------------------------------------------------- from the record

static void ReportNewPlayer() {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = "new_user";
    stat.SendEvent(StatConsts::joinGroup);
}

static void ReportSeasonChange(int from, int to) {
    const UserData& player = *UserData::Instance();
    PlayerStat stat;
    stat.counter = "season_change";
    stat.type = std::to_string(from);
    stat.type2 = std::to_string(to);
    stat.gameMode = player.IsBattlePassUnlocked() ? "True" : "False";
    stat.gameMode2 = std::to_string(player.TotalTrophies());
    stat.SendEvent(StatConsts::tutorialComplete);
}

static void ReportBonusBank(std::int64_t bonusTiers, int coins) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "battle_pass_bonus_bank";
    stat.type2 = std::to_string(bonusTiers);
    stat.gameMode = std::to_string(coins);
    stat.SendEvent(StatConsts::search);
}

static void ReportReplacedEvent(EventID event, const std::string& oldEdition, const std::string& liveEdition) {
    PlayerStat stat;
    stat.counter = "event";
    stat.type = "force_finish_special_event";
    stat.gameMode = EventIdString(event);
    stat.gameMode2 = oldEdition;
    stat.endState = liveEdition;
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::achievement);
}

static void ReportResetEvents(const std::map<std::string, int>& history) {
    PlayerStat stat;
    stat.counter = "bug_track";
    stat.type = "events_reset";
    for (const auto& [uniqueId, starts] : history)
        stat.gameMode += fmt::format("{}_{}_", uniqueId.substr(0, 4), starts);
    stat.SendEvent(StatConsts::tutorialComplete);
}

static const bool recordIsReported = [] {
    UserData::OnNewPlayer.Subscribe(&ReportNewPlayer);
    UserData::OnSeasonChanging.Subscribe(&ReportSeasonChange);
    UserData::OnBonusBankPaid.Subscribe(&ReportBonusBank);
    UserData::OnSpecialEventReplaced.Subscribe(&ReportReplacedEvent);
    UserData::OnSpecialEventsReset.Subscribe(&ReportResetEvents);
    return true;
}();
