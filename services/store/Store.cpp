/*
 * Plays a store's part in a purchase, step by step. `Purchase` schedules `Ask`, which keeps the
 * one open question and raises `onDialog`. `AnswerDialog` takes the question back, and either
 * reports a failure or lets `Accept` record the order and schedule its signed receipt. Open orders
 * are kept in `OrderBook`, not in memory, so `Initialize` can deliver them after a restart until
 * `Confirm` closes them. Errors thrown in these steps become `onFailed` through `Attempt`.
 */
#include "services/store/Store.h"

#include "engine/core/Time.h"
#include "services/eventlog/EventLog.h"
#include "services/store/OrderBook.h"

#include <fmt/core.h>

namespace services {
namespace {

using engine::Clock;

class PracticeStore final : public Store {
public:
    static constexpr double slowSeconds = 15;

    void Initialize(std::string package, std::vector<Product> wanted, Callback<std::vector<Product>> done) override {
        Reply<std::vector<Product>>(std::move(done), [this, package, wanted] {
            EventLog::Write("store", "initialize");
            packageName = package;
            // `Ask` looks products up in this list, so a purchase before this point fails as
            // `ProductUnavailable`.
            products = wanted;
            for (Product& product : products) {
                // A price of 0.99 becomes "$0.99". A product with a price of 0 gets a text too,
                // but can't be bought.
                product.priceText = fmt::format("${:.2f}", product.price);
                product.isoCurrencyCode = "USD";
                product.isAvailable = product.price > 0;
            }
            for (const OrderBook::Order& order : OrderBook::Read())
                if (!order.isConfirmed) DeliverLater(order.record);
            return products;
        });
    }

    void Purchase(const std::string& productId, const std::string& developerPayload) override {
        // The tester's choice is used up here, even if the purchase fails before its dialog
        // appears.
        const NextAnswer answer = std::exchange(nextAnswer, NextAnswer::Normal);
        // The game gets neither a dialog nor a result.
        if (answer == NextAnswer::Silent) return;
        Later([=, this] { Attempt(productId, [&] { Ask(productId, developerPayload, answer); }); });
    }

    void AnswerDialog(bool buys) override {
        if (!asking) return;
        // The question is cleared before the event is raised, so a second answer, even from a
        // handler, finds nothing and is ignored.
        const Question question = *std::exchange(asking, {});
        onDialogAnswered();
        const std::string& id = question.order.record.productId;
        if (!buys) FailLater({id, FailureReason::UserCancelled});
        else if (question.answer == NextAnswer::Declined)
            FailLater({id, FailureReason::PaymentDeclined, "Declined for practice", "BillingUnavailable"});
        else Attempt(id, [&] { Accept(question); });
    }

    void Confirm(const std::string& orderId) override {
        Reply<Nothing>({}, [orderId] {
            OrderBook::Confirm(orderId);
            EventLog::Write("store", "confirm", {{"orderId", orderId}});
            return Nothing();
        });
    }

    void Restore(Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [this] {
            // Confirmed consumables are no longer in the book, so everything left is either
            // permanent or still open.
            for (const OrderBook::Order& order : OrderBook::Read()) DeliverLater(order.record);
            return Nothing();
        });
    }

    std::string PublicKey() override { return Receipt::PublicKeyOf(OrderBook::PrivateKey()); }

    void PrepareReview(Callback<Nothing> done) override { Succeed("prepare review", std::move(done)); }
    void ShowReview(Callback<Nothing> done) override { Succeed("show review", std::move(done)); }

private:
    struct Question {
        OrderBook::Order order;
        NextAnswer answer;
    };

    void Ask(const std::string& productId, const std::string& payload, NextAnswer answer) {
        // Thrown errors reach the game as `Unknown` with their text, while the refusals below
        // return with a reason of their own.
        if (!faults.error.empty()) throw std::runtime_error(faults.error);
        if (asking) throw std::runtime_error("Another purchase is under way");
        const auto product = std::ranges::find(products, productId, &Product::id);
        if (product == products.end() || !product->isAvailable)
            return FailLater({productId, FailureReason::ProductUnavailable});
        for (const OrderBook::Order& order : OrderBook::Read()) // already owned, or the last order is still open
            if (order.record.productId == productId) return FailLater({productId, FailureReason::DuplicateTransaction});
        // The order's id, token and time stay unset until the player accepts. Everything but a
        // consumable lasts. The question is stored before `onDialog`, so that a handler can answer
        // at once.
        asking = {{{.packageName = packageName, .productId = productId, .developerPayload = payload},
                   product->kind != Kind::Consumable},
                  answer};
        onDialog(*product);
    }

    void Accept(Question question) {
        PurchaseRecord& record = question.order.record;
        record.orderId = Receipt::RandomHex(12);
        record.purchaseToken = Receipt::RandomHex(16);
        record.purchaseTime = (Clock::SystemUtcTicks() - Clock::ticksAtUnixEpoch) / Clock::ticksPerMillisecond;
        OrderBook::PrivateKey(); // throws if orders can't be signed, so that nothing is sold then
        // The order is on disk before its delivery is scheduled. If the game exits in between, the
        // next `Initialize` finds it open and delivers it.
        OrderBook::Add(question.order);

        const double defaultDelay = faults.delaySeconds;
        // The delay is 15 seconds only while this delivery is being scheduled. The previous value
        // is put back, so later calls keep the tester's setting.
        if (question.answer == NextAnswer::Slow) faults.delaySeconds = slowSeconds;
        DeliverLater(record, question.answer == NextAnswer::BadlySigned);
        faults.delaySeconds = defaultDelay;
    }

    void DeliverLater(const PurchaseRecord& record, bool isForged = false) {
        Later([=, this] {
            Attempt(record.productId, [&] {
                // A forged receipt is signed with a new random key, so `Verify` with `PublicKey`
                // returns nothing. The stored order isn't marked as forged, so delivering it again
                // uses the real key.
                onDelivered(Receipt::Sign(record, isForged ? Receipt::RandomHex(32) : OrderBook::PrivateKey()));
            });
        });
    }

    void FailLater(Failure failure) {
        Later([this, failure = std::move(failure)] { onFailed(failure); });
    }

    // Runs `step` before returning, so the callers' lambdas can refer to local variables.
    void Attempt(const std::string& productId, const std::function<void()>& step) {
        try {
            step();
        } catch (const std::exception& error) {
            FailLater({productId, FailureReason::Unknown, error.what()});
        }
    }

    void Succeed(const char* what, Callback<Nothing> done) {
        Reply<Nothing>(std::move(done), [what] {
            EventLog::Write("store", what);
            return Nothing();
        });
    }

    std::string packageName;
    std::vector<Product> products;
    // Set while the dialog waits for an answer. Until then, another purchase fails.
    std::optional<Question> asking;
};

} // namespace

Store& Store::Instance() {
    static PracticeStore store;
    return store;
}

} // namespace services
