// Shows the titles and the goods of push messages.

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/AmountText.h"
#include "game/goods/RewardKind.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/ui/cards/CardStyle.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void Announce(const std::string& title) { Ticker::Show(LocText::Final(title), 5); }

/// Outside the menu, the goods wait until the menu opens.
void Offer(const Goods& goods) {
    // Nothing is taken from the prefs here, so returning early loses no goods.
    if (!StandardUIController::MainMenuActive()) return;
    PopupContent content{.title = "txtCongratulations",
                         .okText = "txtCollect",
                         .onOk = &PushGrants::Collect,
                         .callCancelOnTapOff = false};
    const auto show = [&](const std::string& text, const engine::Picture& icon) {
        content.messages.push_back({LocText::Final(text), icon});
    };
    for (const RewardLine& line : goods) {
        // A line whose id matches a card is shown by name, such as "Name x3" for three copies. If
        // the lookup gives null, the amount and the picture of the reward's kind are used.
        if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(line.Id()))
            show(fmt::format("{} x{}", card->Name(), line.amount),
                 engine::Picture(CardStyle::GetPathToPlayerSprite(*card)));
        else show(GroupedText(line.amount), engine::Picture(RewardLook::Of(line)->picture));
    }
    StandardUIController::ShowGenericPopup(std::move(content));
}

// The initializer runs for its side effect of subscribing during static initialization. The events
// are inline variables from the included header, defined above this one, so they are constructed
// first.
const bool listening = [] {
    PushGrants::OnAnnouncement.Subscribe(&Announce);
    PushGrants::OnGoodsWaiting.Subscribe(&Offer);
    return true;
}();

} // namespace
