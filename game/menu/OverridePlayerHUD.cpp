#include "game/menu/OverridePlayerHUD.h"

#include "game/battle/match/GameController.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"

static const engine::Registered<OverridePlayerHUD> registeredOverridePlayerHUD;

void OverridePlayerHUD::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("playerName", playerName)("playerTrophyCount", playerTrophyCount);
    f("playerExperienceLevel", playerExperienceLevel);
    f.Method("ShowOriginalTrophyCount", this, &OverridePlayerHUD::ShowOriginalTrophyCount);
}

void OverridePlayerHUD::ShowOriginalTrophyCount() {
    playerTrophyCount->SetText(
        std::to_string(UserData::Instance()->TotalTrophies() - GameController::match.arena.trophyLose));
}

void OverridePlayerHUD::Show() {
    const MatchSide& side = isPlayer ? GameController::match.player : GameController::match.opponent;
    if (side.deck.empty()) return;
    TextStyles::ShowUsername(*playerName, side.name, side.isVip);
    playerTrophyCount->SetText(std::to_string(side.trophies));
    playerExperienceLevel->SetText(std::to_string(side.expLevel));
}
