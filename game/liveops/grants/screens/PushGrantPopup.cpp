// Shows what a push message says and brings.

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/ui/notices/Ticker.h"
#include "game/menu/shell/StandardUIController.h"

namespace {

void Announce(const std::string& title) { Ticker::Show(LocText::Final(title), 5); }

/// Outside the menu the goods wait: the menu asks for them when it opens.
void Offer(const PushGrants::Goods& goods) {
    if (!StandardUIController::MainMenuActive()) return;
    PopupContent content{.title = "txtCongratulations",
                         .okText = "txtCollect",
                         .onOk = &PushGrants::Collect,
                         .callCancelOnTapOff = false};
    const auto show = [&](const std::string& text, const engine::Picture& icon) {
        content.messages.push_back({LocText::Final(text), icon});
    };
    if (goods.coins > 0) show(std::to_string(goods.coins), engine::Picture("Icons/coin"));
    if (goods.gems > 0) show(std::to_string(goods.gems), engine::Picture("Icons/gem"));
    if (goods.card != nullptr)
        show(fmt::format("{} x{}", goods.card->Name(), goods.copies),
             engine::Picture(PlayerPrefab::GetPathToPlayerSprite(*goods.card)));
    StandardUIController::ShowGenericPopup(std::move(content));
}

const bool listening = [] {
    PushGrants::OnAnnouncement.Subscribe(&Announce);
    PushGrants::OnGoodsWaiting.Subscribe(&Offer);
    return true;
}();

} // namespace
