#include "game/battle/looks/units/TowerFrame.h"

#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/UnitTower.h"
#include "game/cards/inventory/Inventory.h"

namespace TDCore {

static const engine::Registered<TowerFrame> registered;

void TowerFrame::InitFrame(Unit& unit) {
    const UnitTower* tower = unit.GetTower();
    if (tower == nullptr || !Inventory::Available()) return;
    const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(tower->PlayerInfoStaticId);
    if (card == nullptr) return;
    baseColour.FromText(card->baseColor);
    highlightColour.FromText(card->highlightColor);
    for (const auto& image : frameBaseImages)
        if (image) image->color = baseColour.WithAlpha(image->color.a);
}

void TowerFrame::Describe(engine::Fields& f) {
    UnitFrame::Describe(f);
    f("frameBaseImages", frameBaseImages);
}

} // namespace TDCore
