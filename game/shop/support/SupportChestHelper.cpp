#include "game/shop/support/SupportChestHelper.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/persistence/prefs/Pref.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

namespace {

constexpr Pref<int> consecutiveLosses{"consecutiveLosses"};

void NoteMatchForSupport(const MatchOutcome& outcome) {
    SupportChestHelper::SetLastMatchData(outcome.result, GameController::match.type, GameController::IsInCustomMatch());
}
const bool notesMatches = (Settlement::onSettled.Subscribe(&NoteMatchForSupport), true);

} // namespace

void SupportChestHelper::SetLastMatchData(MatchResult result, MatchType type, bool isCustom) {
    lastResult = result;
    lastMatchType = type;
    lastMatchIsCustom = isCustom;
    redeemed = false;
}

SupportChestHelper::Comfort SupportChestHelper::CountLastMatch() {
    if (lastMatchIsCustom) return Comfort::None;
    if (lastResult == MatchResult::Win) consecutiveLosses = 0;
    const bool isDuel = lastMatchType == MatchType::New || lastMatchType == MatchType::Multiplayer;
    if (lastResult != MatchResult::Lose || redeemed || !isDuel) return Comfort::None;
    if (UserData::Instance()->TotalTrophies() <= mostTrophiesForTips)
        return shownTipsWindow ? Comfort::None : Comfort::Tips;
    consecutiveLosses = consecutiveLosses + 1;
    redeemed = true;
    return Comfort::Offer;
}

int SupportChestHelper::ConsecutiveLosses() { return consecutiveLosses; }

const ChestInfo* SupportChestHelper::SupportChest() {
    return Chests::GetChestInfo(Chests::ChestType::SupportChest, UserData::Instance()->Arena());
}

void SupportChestHelper::OpenSupportChest() {
    if (const ChestInfo* chest = SupportChest())
        Chests::OpenChest(*chest, UserData::Instance()->Arena(), chest->gemMax > 0, Chests::ChestOrigin::SupportChest);
}
