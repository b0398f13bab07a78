// The practice store's own question. It lies above every scene, as a real store's would.

#include "game/core/texts/LocText.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/store/Store.h"

#include <fmt/core.h>

namespace {

void ShowStoreDialog(const services::Store::Product& product) {
    const auto answer = [](bool buys) { return [buys] { services::Store::Instance().AnswerDialog(buys); }; };
    const IAPItem* item = IAPCatalog::Find(product.id); // the store knows the name in the language of the start
    NativeDialog::OpenDialog(fmt::format("{}  {}", item ? item->ProductName() : product.name, product.priceText),
                             LocText("txtPracticeStore").Get(), LocText("txtStoreBuy").Get(),
                             LocText("txtCancel").Get(), answer(true), answer(false));
}

const bool drawingStoreDialog = (services::Store::Instance().onDialog.Subscribe(&ShowStoreDialog), true);

} // namespace
