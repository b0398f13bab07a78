#include "game/shop/support/SupportChestHelper.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/persistence/prefs/Pref.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

namespace {

constexpr Pref<int> consecutiveLosses{"consecutiveLosses"};

/// Also a match with nothing at stake: a rematch makes up for the loss before it.
void NoteMatchForSupport(MatchResult result) {
    SupportChestHelper::SetLastMatchData(result, GameController::match.type, GameController::IsInCustomMatch());
}
bool GetsTips() { return UserData::Instance()->TotalTrophies() <= SupportChestHelper::mostTrophiesForTips; }
const bool notesMatches = (TDCore::onGameOverE.Subscribe(&NoteMatchForSupport), true);

} // namespace

void SupportChestHelper::SetLastMatchData(MatchResult result, MatchType type, bool isCustom) {
    lastResult = result;
    lastMatchType = type;
    lastMatchIsCustom = isCustom;
    redeemed = false;
}

bool SupportChestHelper::IsComfortDue() {
    const bool isDuel = lastMatchType == MatchType::New || lastMatchType == MatchType::Multiplayer;
    if (lastMatchIsCustom || lastResult != MatchResult::Lose || redeemed || !isDuel) return false;
    return !GetsTips() || !shownTipsWindow;
}

SupportChestHelper::Comfort SupportChestHelper::CountLastMatch() {
    if (!lastMatchIsCustom && lastResult == MatchResult::Win) consecutiveLosses = 0;
    if (!IsComfortDue()) return Comfort::None;
    if (GetsTips()) return Comfort::Tips;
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
