/*
 * Dresses a tower's frame according to its card: the colours come from the card's data, and its
 * rarity decides between the common and the legendary parts. `InitFrame` looks up the colours and
 * subscribes to the tower's events, and `Reset` ends those subscriptions. While the tower refuses
 * a drag, the frame has fixed colours; any other hint restores the card's through `SetColour`.
 */
#include "game/battle/looks/units/TowerFrame.h"

#include "engine/animation/Animator.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/PublishedColor.h"

namespace TDCore {

static const engine::Registered<TowerFrame> registeredTowerFrame;

constexpr engine::Color refusingBase{0.36f, 0.34f, 0.44f}, refusingHighlight{0.48f, 0.46f, 0.56f};

// Returns null if there is no inventory, so callers have to manage without a card.
static const PlayerInfoStatic* FindCard(int cardId) {
    return Inventory::Available() ? Inventory::Instance()->GetPlayerInfoStatic(cardId) : nullptr;
}

// Without a card, the result keeps the default values of `Colours`.
TowerFrame::Colours TowerFrame::ColoursOf(int cardId) {
    Colours colours;
    if (const PlayerInfoStatic* card = FindCard(cardId)) {
        TakePublishedColor(colours.base, card->baseColor);
        TakePublishedColor(colours.highlight, card->highlightColor);
    }
    return colours;
}

void TowerFrame::InitFrame(Unit& unit) {
    tower = unit.GetTower();
    // Looked up before `UnitFrame::InitFrame`, so that the card's colours are in place for
    // anything it paints.
    const Colours colours = ColoursOf(tower->PlayerInfoStaticId);
    baseColour = colours.base;
    highlightColour = colours.highlight;
    UnitFrame::InitFrame(unit);
    tower->IconAnimationTrigger.Subscribe(this, [this](const std::string& trigger) {
        if (iconAnimator) iconAnimator->SetTrigger(trigger);
    });
    tower->onDragHintChanged.Subscribe(this, [this](UnitTower::DragHint hint) {
        // Paints without touching `baseColour` and `highlightColour`, so the card's colours are
        // still there to return to.
        if (hint == UnitTower::DragHint::Refuses) Paint(refusingBase, refusingHighlight);
        else SetColour();
    });
}

// Must get the same unit as `InitFrame`, since the handlers are removed from the tower of the unit
// passed here.
void TowerFrame::Reset(Unit& unit) {
    UnitFrame::Reset(unit);
    unit.GetTower()->IconAnimationTrigger.Unsubscribe(this);
    unit.GetTower()->onDragHintChanged.Unsubscribe(this);
}

void TowerFrame::SetFrame() {
    const PlayerInfoStatic* card = FindCard(tower->PlayerInfoStaticId);
    // A tower whose card isn't found counts as common.
    const bool isLegendary = card != nullptr && card->rarity == "Legendary";
    if (commonContainer) commonContainer->SetActive(!isLegendary);
    if (legendaryContainer) legendaryContainer->SetActive(isLegendary);
    if (towerBuffedContainer) towerBuffedContainer->SetActive(UnitLevel::AreTowersBuffed());
    // Only switches the shine off, for previews. For other towers it stays as the layout or
    // earlier code left it.
    if (legendaryShineContainer && tower->isPreview) legendaryShineContainer->SetActive(false);
}

void TowerFrame::SetColour() {
    UnitFrame::SetColour();
    if (legendaryBorderOutline) legendaryBorderOutline->color = baseColour;
    // Keeps the sprite's own alpha, so that recolouring doesn't change how transparent the base
    // is.
    if (towerBaseSprite) towerBaseSprite->color = BackgroundColour().WithAlpha(towerBaseSprite->color.a);
}

void TowerFrame::Describe(engine::Fields& f) {
    UnitFrame::Describe(f);
    f("towerBuffedContainer", towerBuffedContainer);
    f("commonContainer", commonContainer)("legendaryContainer", legendaryContainer)("legendaryShineContainer",
                                                                                    legendaryShineContainer);
    f("legendaryBorderOutline", legendaryBorderOutline)("towerBaseSprite", towerBaseSprite)("iconAnimator",
                                                                                            iconAnimator);
}

} // namespace TDCore
