#include "game/shop/support/SupportChestHelper.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

namespace {

/// Remembers the result of every match, even with nothing at stake: after winning a rematch, a player needs no
/// consolation for the defeat before it.
void NoteMatchForSupport(MatchResult result) {
    SupportChestHelper::SetLastMatchData(result, GameController::match.type, GameController::IsInCustomMatch());
}
const engine::PermanentSubscription notesMatches(TDCore::onGameOverE, &NoteMatchForSupport);

} // namespace

void SupportChestHelper::SetLastMatchData(MatchResult result, MatchType type, bool isCustom) {
    lastResult = result;
    lastMatchType = type;
    lastMatchIsCustom = isCustom;
    isConsoled = false;
}

bool SupportChestHelper::HasJustLost() {
    return lastResult == MatchResult::Lose && !GameController::MatchIsCoop(lastMatchType);
}

SupportChestHelper::Consolation SupportChestHelper::TakeConsolation() {
    const bool isDuel = lastMatchType == MatchType::New || lastMatchType == MatchType::Multiplayer;
    if (!HasJustLost() || !isDuel || lastMatchIsCustom) return Consolation::None;
    if (UserData::Instance()->TotalTrophies() <= maxTrophiesForTips)
        return shownTipsWindow ? Consolation::None : Consolation::Tips;
    return std::exchange(isConsoled, true) ? Consolation::None : Consolation::Chest;
}

const ChestInfo* SupportChestHelper::SupportChest() {
    return Chests::GetChestInfo(Chests::ChestType::SupportChest, UserData::Instance()->Arena());
}

void SupportChestHelper::OpenSupportChest() {
    if (const ChestInfo* chest = SupportChest())
        Chests::OpenChest(*chest, UserData::Instance()->Arena(), chest->gemMax > 0, Chests::ChestOrigin::SupportChest);
}
