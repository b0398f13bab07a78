#include "game/battle/screens/hud/Duelist.h"

#include "game/battle/match/GameController.h"
#include "game/battle/screens/kit/UI.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/StaticRosterDisplay.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/widgets/ArenaIconDisplay.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<Duelist> registeredDuelist;

void Duelist::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("avatar", avatar)("frame", frame)("plate", plate)("flag", flag)("nameText", nameText);
    f("trophiesText", trophiesText)("criticalText", criticalText)("roster", roster);
    f("levelText", levelText)("arenaDisplay", arenaDisplay);
}

void Duelist::Show() {
    const MatchSide& side = GameController::match.Side(isPlayer);
    const bool isAlly = isPlayer || GameController::IsCoopGame();
    const AvatarCosmetic* own =
        ArenaCatalog::Current().showAvatar ? CosmeticResources::GetAvatar(side.avatar) : nullptr;
    for (const auto& part : {avatar, frame}) part->object->SetActive(ArenaCatalog::Current().showAvatar);
    const bool isOrrin =
        !isPlayer && GameController::IsTutorialGame() && GameController::match.type != MatchType::Tutorial;
    if (isOrrin) avatar->SetPicture("Faces/guide");
    else if (own != nullptr) avatar->SetPicture(own->picture);
    frame->SetPicture(isAlly ? "UI/frame_player" : "UI/frame_opponent");
    if (plate) plate->SetPicture(isAlly ? "UI/side_partner" : "UI/side_opponent");
    // Players don't publish their country and level. For strangers both are made up, which a friend would notice.
    const bool isStranger = !isPlayer && !side.isFriend && !GameController::IsInCustomMatch();
    if (flag) {
        flag->SetPicture(OpponentProfile::Instance().Flag());
        flag->object->SetActive(isStranger);
    }
    if (nameText) TextStyles::ShowUsername(*nameText, side.name, side.isVip);
    if (trophiesText) trophiesText->SetText(GroupedText(side.trophies));
    if (criticalText) criticalText->SetText(fmt::format("{:.0f}%", side.critMultiplier * 100));
    if (levelText) {
        levelText->SetText(std::to_string(side.expLevel));
        levelText->object->SetActive(isPlayer || isStranger);
    }
    if (arenaDisplay) arenaDisplay->SetArena(side.arena);
    if (!roster) return;

    StaticRosterDisplay::Deck deck;
    for (const MatchCard& card : side.deck)
        if (const PlayerInfoStatic* info = UI::FindCard(card.id))
            deck.emplace_back(info, info->DisplayLevelAt(card.level));
    roster->Show(deck);
}

} // namespace TDCore
