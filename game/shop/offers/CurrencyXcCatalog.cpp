#include "game/shop/offers/CurrencyXcCatalog.h"

#include "game/core/bundles/Catalog.h"
#include "game/economy/Price.h"
#include "game/economy/Rewards.h"
#include "game/persistence/files/FileSave.h"
#include "game/shop/reports/ShopReports.h"

static Catalog<CurrencyXcCatalog> coinOffers("data/currencyExchange", &AssetManager::LoadCurrencyXcData);

bool CurrencyXcInfo::Purchase() const {
    const Price price = Price::Gems(cost);
    if (price.IsUnaffordable()) return false;
    Report::CoinsBought(payout, cost);
    FileSave::RequestUploadOfAll();
    return Pay(price) && Rewards::GrantSilently({RewardLine::Coins(payout)}, RewardSource::Shop);
}

void CurrencyXcInfo::Describe(engine::Fields& f) {
    f("title", title)("cost", cost)("payout", payout)("imageIndex", imageIndex);
}

void CurrencyXcCatalog::Describe(engine::Fields& f) { f("entries", entries); }

void CurrencyXcCatalog::Check(CatalogCheck& check) const {
    check.That(!entries.empty(), "there are no offers");
    for (const CurrencyXcInfo& offer : entries)
        check.That(offer.cost > 0 && offer.payout > 0, "'{}' has no price or no coins", offer.title);
}

const CurrencyXcCatalog& CurrencyXcCatalog::Current() { return coinOffers.Get(); }
