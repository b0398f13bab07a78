#include "game/battle/screens/hud/CardInfoPanel.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/screens/kit/UI.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/ui/cards/CardStyle.h"
#include "game/ui/popups/GenericPopup.h"
#include "game/ui/popups/GenericPopupMessagePrefab.h"

#include <fmt/core.h>
#include <glm/geometric.hpp>

namespace TDCore {

static const engine::Registered<CardInfoPanel> registeredCardInfoPanel;

static constexpr float restingRange = 80; ///< A finger that moves further is dragging, so the panel closes.

void CardInfoPanel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("message", message);
}

void CardInfoPanel::OnCreate() {
    SceneSingleton::OnCreate();
    TowerDrag::onTowerPressedE.Subscribe(this, [](UnitTower& tower) {
        AudioBridge::OnSelectTower();
        Show(tower.PlayerInfoStaticId);
    });
}

bool CardInfoPanel::Show(int cardId) {
    const PlayerInfoStatic* card = UI::FindCard(cardId);
    if (!Available() || !Instance()->IsActive() || card == nullptr || GameController::IsTutorialGame()) return false;
    const std::string text =
        fmt::format("<size=54><font=display>{}</font></size>\n{}\n<color=textSoft>{}: {}{}</color>", card->Name(),
                    card->Description3(), LocText("txtRarity").Get(), card->RarityIconString(), card->Rarity());
    Instance()->message->SetPopupMessage(
        {LocText::Final(text), engine::Picture(CardStyle::GetPathToPlayerSprite(*card))});
    Instance()->message->object->SetActive(true);
    Instance()->fingerPlace = engine::Input::PointerPosition();
    return true;
}

void CardInfoPanel::OnUpdate() {
    if (!message->IsActive()) return;
    const float moved =
        glm::distance(engine::Input::PointerPosition(), fingerPlace) / engine::Canvas::Of(*object)->ScaleFactor();
    if (!engine::Input::IsPointerHeld() || moved > restingRange) message->object->SetActive(false);
}

} // namespace TDCore
