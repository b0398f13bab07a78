#include "game/menu/OverridePlayerHUD.h"

#include "game/battle/match/GameController.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"

static const engine::Registered<OverridePlayerHUD> registeredOverridePlayerHUD;

void OverridePlayerHUD::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("playerName", playerName)("playerTrophyCount", playerTrophyCount);
    f("playerExperienceLevel", playerExperienceLevel);
}

void OverridePlayerHUD::Show() {
    const MatchSide& side = isPlayer ? GameController::match.player : GameController::match.opponent;
    if (side.deck.empty()) return;
    TextStyles::ShowUsername(*playerName, side.name, side.isVip);
    playerTrophyCount->SetText(std::to_string(side.trophies));
    playerExperienceLevel->SetText(std::to_string(side.expLevel));
}
