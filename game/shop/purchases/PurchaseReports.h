#pragma once

#include "services/store/Store.h"

struct Goods;
struct Order;

/// Reports on the store and its purchases. `origin` says where the player tapped.
namespace Report {

void StoreUnavailable(const std::string& why);
void PurchaseAsked(const std::string& productId, const std::string& origin, const std::string& detail);
void PurchaseWithoutStore(const std::string& productId, const std::string& origin);
void PurchaseFailed(const services::Store::Failure& failure, float price, const std::string& origin);
void ProductNotInCatalog(const std::string& productId);
void PurchaseGranted(const Order& order);
void CurrencyBought(const Order& order, const Goods& goods);
void LegendarySpecialBought();

} // namespace Report
