/*
 * Stores the practice store's orders as one JSON list, and its signing key as hexadecimal text in
 * a second file. Nothing is cached: each change reads the whole list, edits it and writes it back,
 * so changes must not overlap. An order is added unconfirmed, and confirming it either marks or
 * removes it.
 */
#include "services/store/OrderBook.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

namespace services {
namespace {

std::filesystem::path StoreFile(const char* name) { return engine::Folders::Data() / "store" / name; }

std::optional<std::string> ReadStoreFile(const char* name) {
    engine::FileContent file = engine::ReadFile(StoreFile(name));
    // An unreadable file must not look like a missing one. `Read` would return an empty list, and
    // the next `Add` would write over the real orders.
    if (file.status == engine::FileContent::Status::Unreadable) throw std::runtime_error(file.error);
    return file ? std::optional(std::move(file.bytes)) : std::nullopt;
}

void WriteOrders(const std::vector<OrderBook::Order>& orders) {
    engine::WriteFile(StoreFile("orders.json"), engine::ToJson(orders, true));
}

} // namespace

void OrderBook::Order::Describe(engine::Fields& f) { f("record", record)("lasts", lasts)("isConfirmed", isConfirmed); }

std::vector<OrderBook::Order> OrderBook::Read() {
    const std::string text = ReadStoreFile("orders.json").value_or("[]");
    try {
        return engine::FromJson<std::vector<Order>>(text);
    } catch (const std::exception& failure) {
        // Damaged orders are kept under another name, and the list starts empty. If the file can't
        // be moved, the error goes on to the caller, since the next write would destroy the old
        // content.
        if (engine::MoveAside(StoreFile("orders.json")).empty()) throw;
        engine::Log::Warning("Can't read the store's orders, so their file was moved aside: {}", failure.what());
        return {};
    }
}

void OrderBook::Add(const Order& order) {
    std::vector<Order> orders = Read();
    orders.push_back(order);
    WriteOrders(orders);
}

void OrderBook::Confirm(const std::string& orderId) {
    std::vector<Order> orders = Read();
    const auto order = std::ranges::find(orders, orderId, [](const Order& each) { return each.record.orderId; });
    // A consumable is gone after its first confirmation and a lasting order is marked, so a second
    // confirmation writes nothing.
    if (order == orders.end() || order->isConfirmed) return;
    if (order->lasts) order->isConfirmed = true;
    else orders.erase(order);
    WriteOrders(orders);
}

std::string OrderBook::PrivateKey() {
    // A file that yields no public key counts as lost, and is replaced below with 32 random bytes,
    // which are 64 digits.
    if (const auto key = ReadStoreFile("signing.key"); key && !Receipt::PublicKeyOf(*key).empty()) return *key;
    // Orders are only signed when they are delivered, so a lost key doesn't lose any open order.
    const std::string key = Receipt::RandomHex(32);
    engine::WriteFile(StoreFile("signing.key"), key);
    using std::filesystem::perms;
    // By default, `permissions` replaces the existing rights, so the group and others lose theirs.
    std::filesystem::permissions(StoreFile("signing.key"), perms::owner_read | perms::owner_write);
    return key;
}

} // namespace services
