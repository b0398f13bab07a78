#include "game/cards/screens/legacy/RosterSectionDeprecated.h"

#include "game/battle/match/GameController.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

static const engine::Registered<RosterSectionDeprecated> registeredRosterSectionDeprecated;

void RosterSectionDeprecated::Describe(engine::Fields& f) {
    Component::Describe(f);
    for (Position& position : positions) f(position.field, position.container);
    f("upgradeVSS", upgradeVSS)("playerPrefab", playerPrefab);
}

void RosterSectionDeprecated::UpdateSelected(const PlayerInfoStatic& card) {
    const auto found = std::ranges::find(positions, card.type, &Position::type);
    Position& position = found != positions.end() ? *found : positions.front();
    position.info = &card;
    if (const auto* before = position.container->GetComponentInChildren<PlayerPrefab>(true))
        engine::Destroy(before->object);
    PlayerPrefab* tile = PlayerPrefab::MakeFor(*position.container, playerPrefab);
    tile->Initialize(card);
    tile->SetTap([this, type = card.type] { ScrollToSection(type); });
    tile->object->SetActive(true);
}

void RosterSectionDeprecated::ScrollToSection(const std::string& type) {
    const auto found = std::ranges::find(positions, type, &Position::type);
    upgradeVSS->LerpToPage(found != positions.end() ? found->page : static_cast<int>(positions.size()));
}

std::map<std::string, const PlayerInfoStatic*> RosterSectionDeprecated::GetCurrentRoster() {
    std::map<std::string, const PlayerInfoStatic*> roster;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (card->IsSelected()) roster.emplace(card->type, card);
    return roster;
}

std::vector<RosterSectionDeprecated::Rated> RosterSectionDeprecated::GenerateTutMatchup() {
    std::vector<Rated> matchup;
    for (int side = 0; side < 2; ++side)
        for (const int id : {0, 8, 16, 24, 32, 40})
            if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(id))
                matchup.emplace_back(card, card->CurrentOverall());
    return matchup;
}

std::vector<RosterSectionDeprecated::Rated> RosterSectionDeprecated::GenerateMatchup() const {
    std::vector<Rated> matchup;
    for (std::size_t i = 0; i < ratedPositions; ++i)
        if (const PlayerInfoStatic* card = positions[i].info) matchup.emplace_back(card, card->CurrentOverall());
    for (std::size_t i = 0, own = matchup.size(); i < own; ++i)
        matchup.push_back(GetClosestPlayerInfo(*matchup[i].first));
    return matchup;
}

RosterSectionDeprecated::Rated RosterSectionDeprecated::GetClosestPlayerInfo(const PlayerInfoStatic& card) {
    for (const PlayerInfoStatic* other : Inventory::Instance()->playerInfoStatic)
        if (other->type == card.type && other->arena == GameController::match.opponent.arena)
            return {other, static_cast<int>(other->stats[0].At(0))};
    return {&card, card.CurrentOverall()};
}
