// The payment dialog of the practice store, which takes no money. Like a real store's dialog, it is above every scene.

#include "game/core/texts/LocText.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/store/Store.h"

#include <fmt/core.h>

namespace {

void ShowStoreDialog(const services::Store::Product& product) {
    // The store only knows the name in the language that the game was started in.
    const IAPItem* item = IAPCatalog::Find(product.id);
    NativeDialog::Open({.title = fmt::format("{}  {}", item ? item->ProductName() : product.name, product.priceText),
                        .message = LocText("txtPracticeStore").Get(),
                        .yes = LocText("txtStoreBuy").Get(),
                        .no = LocText("txtCancel").Get(),
                        .onYes = [] { services::Store::Instance().AnswerDialog(true); },
                        .cancelable = true,
                        // Only the first answer counts, so this has no effect after "Yes".
                        .onClose = [](auto) { services::Store::Instance().AnswerDialog(false); }});
}

const engine::PermanentSubscription drawingStoreDialog(services::Store::Instance().onDialog, &ShowStoreDialog);

} // namespace
