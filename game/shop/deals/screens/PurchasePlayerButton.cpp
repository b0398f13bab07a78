#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/AmountText.h"
#include "game/shop/deals/screens/DealButton.h"
#include "game/shop/reports/ShopReports.h"
#include "game/shop/shelves/screens/ConfirmWindow.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"

static const PlayerInfoStatic& CardOfDeal(const DailyPlayerDynamic& deal) {
    return *Inventory::Instance()->GetPlayerInfoStatic(deal.id);
}

/// Describes the card of a deal, and sells it.
class PurchasePlayerWindow : public ConfirmWindow {
public:
    void Initialize(DailyDeals::Ticket offered, const DailyPlayerDynamic& deal) {
        ticket = offered;
        price = deal.NextPrice();
        const PlayerInfoStatic& card = CardOfDeal(deal);
        const Parts stage{Parts{*object}["Frame/Content/Stage"]};
        stage.Get<SmallCard>("Card").Show(card);
        stage["Card/New"].SetActive(card.IsLocked());
        stage["Copies"].SetActive(!card.IsLocked());
        const int copies = card.CardCount(), needed = card.GetUpgradeCardCost();
        const LocText allCopies = LocText::Final(GroupedText(copies) + "/" + GroupedText(needed));
        stage.Bar("Copies", copies, needed); // writes "4/4" even if there are 8 copies
        stage.Text("Copies/Label", card.IsMaxLevel() ? "txtMaxLevel" : allCopies);
        Show(
            LocText::Final(fmt::format("x{}{}  {}", deal.Line().amount, RarityInfo::Of(card.rarity).icon, card.Name())),
            LocText::Final(card.Description3()), price);
    }

private:
    void Purchase() override {
        if (!DailyDeals::PurchasePlayer(ticket)) ToasterManager::Toast("txtDealsHaveChanged");
    }
    void OnShort() override { Report::CardDealUnaffordable(price); }

    DailyDeals::Ticket ticket;
    Price price;
};

/// Sells copies of one card.
class PurchasePlayerButton : public DealButton {
public:
    void ShopItemClickEvent() override {
        const DailyPlayerDynamic* deal = DailyDeals::OpenDeal(ticket);
        auto* window = deal != nullptr ? ConfirmWindow::Open<PurchasePlayerWindow>("shop/CardWindow") : nullptr;
        if (window != nullptr) window->Initialize(ticket, *deal);
    }

private:
    void SetInfo(const DailyPlayerDynamic& deal) override {
        const PlayerInfoStatic& card = CardOfDeal(deal);
        const Parts parts(*object);
        parts.Get<SmallCard>("Goods/Card").Show(card);
        const auto showWhetherNew = [badge = &parts["Goods/Card/New"], &card](int) {
            badge->SetActive(card.IsLocked());
        };
        showWhetherNew(0);
        Inventory::OnNumNewCardChange.Subscribe(this, showWhetherNew); // the player may get the card from a chest first
        ShowDeal(deal, {.title = LocText::Final(card.Name()),
                        .amount = LocText::Final(deal.purchased ? "" : fmt::format("x{}", deal.Line().amount))});
    }
};

static const engine::Registered<PurchasePlayerButton> registeredPurchasePlayerButton;
static const engine::Registered<PurchasePlayerWindow> registeredPurchasePlayerWindow;
