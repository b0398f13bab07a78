// The practice store's own question. It lies above every scene, as a real store's would.

#include "game/core/texts/LocText.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/store/Store.h"

#include <fmt/core.h>

namespace {

void ShowStoreDialog(const services::Store::Product& product) {
    const IAPItem* item = IAPCatalog::Find(product.id); // the store knows the name in the language of the start
    NativeDialog::Open({.title = fmt::format("{}  {}", item ? item->ProductName() : product.name, product.priceText),
                        .message = LocText("txtPracticeStore").Get(),
                        .yes = LocText("txtStoreBuy").Get(),
                        .no = LocText("txtCancel").Get(),
                        .onYes = [] { services::Store::Instance().AnswerDialog(true); },
                        .cancelable = true,
                        .onClose = [](auto) { services::Store::Instance().AnswerDialog(false); }}); // the first counts
}

const engine::PermanentSubscription drawingStoreDialog(services::Store::Instance().onDialog, &ShowStoreDialog);

} // namespace
