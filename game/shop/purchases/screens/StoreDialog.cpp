// The payment dialog of the practice store, which takes no money. Like a real store's dialog, it is above every scene.

#include "game/core/texts/LocText.h"
#include "game/pass/BattlePass.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/store/Store.h"

#include <fmt/core.h>

namespace {

void ShowStoreDialog(const services::Store::Product& product) {
    // The store only knows the name in the language that the game was started in.
    const IAPItem* item = IAPCatalog::Find(product.id);
    // A dialog that stays open sells no pass in the season's last minutes. After its end, the pass is for the next one.
    const auto buy = [isPass = item && item->IsBattlePass()] {
        services::Store::Instance().AnswerDialog(!isPass || BattlePass::IsOnSale() || BattlePass::IsOver());
    };
    NativeDialog::Open({.title = fmt::format("{}  {}", item ? item->ProductName() : product.name, product.priceText),
                        .message = LocText("txtPracticeStore").Get(),
                        .yes = LocText("txtStoreBuy").Get(),
                        .no = LocText("txtCancel").Get(),
                        .onYes = buy,
                        .cancelable = true,
                        .costs = true,
                        // Only the first answer counts, so this has no effect after "Yes".
                        .onClose = [](auto) { services::Store::Instance().AnswerDialog(false); }});
}

const engine::PermanentSubscription drawingStoreDialog(services::Store::Instance().onDialog, &ShowStoreDialog);

} // namespace
