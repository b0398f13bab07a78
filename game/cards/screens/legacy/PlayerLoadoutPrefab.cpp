#include "game/cards/screens/legacy/PlayerLoadoutPrefab.h"

#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/match/GameController.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/ui/cards/SmallCard.h"

static const engine::Registered<PlayerLoadoutPrefab> registeredPlayerLoadoutPrefab;

void PlayerLoadoutPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("cardContainers", cardContainers)("overallValue", overallValue)("playerPrefab",
                                                                                            playerPrefab);
}

std::vector<int> PlayerLoadoutPrefab::CardIds() const {
    std::vector<int> ids;
    for (const MatchCard& card : (isPlayer ? GameController::match.player : GameController::match.opponent).deck)
        ids.push_back(card.id);
    if (!ids.empty() || !isPlayer) return ids;
    for (const PlayerInfoStatic* card : Inventory::Instance()->SelectedCards())
        if (card != nullptr) ids.push_back(card->id);
    return ids;
}

void PlayerLoadoutPrefab::OnStart() {
    const std::vector<int> ids = CardIds();
    int overall = 0;
    for (std::size_t i = 0; i < std::min(ids.size(), cardContainers.size()); ++i) {
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(ids[i]);
        if (card == nullptr) continue;
        overall += card->CurrentOverall();
        engine::SceneObject& tile = *engine::Instantiate(*playerPrefab, cardContainers[i].Get());
        engine::RectTransform::Of(tile).Fill();
        tile.GetComponent<SmallCard>()->Show(*card);
    }
    overallValue->SetText(std::to_string(overall));
}
