#include "game/progression/checkin/DailyCheckInRewardsHandler.h"

#include "game/core/NbGameManager.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/time/Calendar.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/stats/GameStatTracker.h"

#include <set>

static Catalog<DailyCheckInRewards> checkInCatalog("data/DailyCheckInRewards", &AssetManager::LoadDailyCheckInData);

void DailyCheckInRewards::Describe(engine::Fields& f) { f("rewards", rewards); }

void DailyCheckInRewards::Check(CatalogCheck& check) const {
    std::set<int> ids;
    for (const DailyCheckInRewardInfo& gift : rewards)
        check.That(ids.insert(gift.uniqueID).second, "two gifts have the id {}", gift.uniqueID);
}

void DailyCheckInRewards::Audit(CatalogCheck& check) const {
    constexpr int shortestMonth = 28;
    check.That(std::ssize(rewards) <= shortestMonth, "{} days don't fit into February", rewards.size());
    for (DailyCheckInRewardInfo gift : rewards)
        for (const ArenaInfo& arena : ArenaCatalog::Current().arena) {
            gift.rewardArena = arena.id;
            if (!check.That(RewardKind::CanGive(gift), "gift {} can't be given in arena {}", gift.uniqueID, arena.id))
                break;
        }
}

bool DailyCheckInRewardsHandler::IsEnabled() {
    return ArenaCatalog::Current().showDailyCheckIn && NbGameManager::settings.dailyCheckInEnabled;
}

const std::vector<DailyCheckInRewardInfo>& DailyCheckInRewardsHandler::Gifts() {
    static std::vector<DailyCheckInRewardInfo> gifts;
    static std::pair<const DailyCheckInRewards*, int> madeFor; // newer content has a different address
    const std::pair wanted{&checkInCatalog.Get(), UserData::Instance()->Arena()};
    if (std::exchange(madeFor, wanted) == wanted) return gifts;
    gifts.clear();
    for (DailyCheckInRewardInfo gift : wanted.first->rewards) {
        gift.rewardArena = wanted.second;
        if (RewardKind::CanGive(gift)) gifts.push_back(std::move(gift));
        else engine::Log::Warning("Gift {} of the check-in can't be given, and is left out", gift.uniqueID);
    }
    return gifts;
}

std::optional<int> DailyCheckInRewardsHandler::NextDay() {
    const std::vector<DailyCheckInRewardInfo>& gifts = Gifts();
    for (int day = 0; day < std::ssize(gifts); ++day)
        if (!UserData::Instance()->HasReceivedCheckInReward(gifts[day].uniqueID)) return day;
    return {};
}

bool DailyCheckInRewardsHandler::IsDailyRewardAvailable() {
    if (!UserData::FinishedLoading() || !IsEnabled() || !NextDay()) return false;
    UserData& player = *UserData::Instance();
    std::int64_t& last = player.userDataInfo.claims.lastDailyCheckInTicks;
    if (Calendar::CorrectIfAhead(last)) player.SaveUserData(true);
    return last < 1 || NbGameManager::GetUtcNow() >= engine::DateTime{last}.Midnight().AddDays(1);
}

bool DailyCheckInRewardsHandler::RequestReward(int uniqueId) {
    if (!IsDailyRewardAvailable()) return false;
    const int day = *NextDay();
    const DailyCheckInRewardInfo gift = Gifts().at(day);
    if (gift.uniqueID != uniqueId || !UserData::Instance()->RequestDailyCheckInReward(gift, day)) return false;
    GameStatTracker::DailyCheckInClaimed(uniqueId);
    return true;
}
