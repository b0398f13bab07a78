#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"
#include "services/store/Receipt.h"

#include <vector>

namespace services {

/// The store that the game was installed from. On this machine it is a practice store, in which no money moves.
///
/// An order is open from the moment the player accepts it until the game confirms it. Until then, every `Initialize`
/// delivers it again.
class Store : public Service {
public:
    static Store& Instance();

    enum class Kind { Consumable, NonConsumable, Subscription };
    struct Product {
        std::string id;
        Kind kind = Kind::Consumable;
        std::string name;
        float price = 0;
        // The store fills in the rest.
        std::string priceText, isoCurrencyCode;
        bool isAvailable = false;
    };
    enum class FailureReason { UserCancelled, PaymentDeclined, DuplicateTransaction, ProductUnavailable, Unknown };
    struct Failure {
        std::string productId;
        FailureReason reason = FailureReason::Unknown;
        std::string message, errorCode;
    };

    /// Makes purchases possible. Gets the products with the store's prices.
    virtual void Initialize(std::string packageName, std::vector<Product> products,
                            Callback<std::vector<Product>> done) = 0;
    /// The result arrives as `onDelivered` or `onFailed`. The receipt contains the payload, so keep the payload short.
    virtual void Purchase(const std::string& productId, const std::string& developerPayload) = 0;
    /// Call this once the goods are saved on this device.
    virtual void Confirm(const std::string& orderId) = 0;
    /// Delivers all permanent orders again, and those that are still open.
    virtual void Restore(Callback<Nothing> done) = 0;
    /// Returns the key that receipts are checked with.
    virtual std::string PublicKey() = 0;

    engine::Event<const Receipt&> onDelivered;
    engine::Event<const Failure&> onFailed;

    /// Raised when the store's dialog must be shown. Pass the player's answer to `AnswerDialog`.
    engine::Event<const Product&> onDialog;
    virtual void AnswerDialog(bool buys) = 0;
    engine::Event<> onDialogAnswered;

    /// The result of the next purchase, for testers.
    enum class NextAnswer { Normal, Declined, Slow, Silent, BadlySigned };
    NextAnswer nextAnswer = NextAnswer::Normal;

    /// The store's own dialog for ratings. Prepare it before you show it.
    virtual void PrepareReview(Callback<Nothing> done) = 0;
    virtual void ShowReview(Callback<Nothing> done) = 0;

    /// The store app that installed the game, such as "com.android.vending", or an empty string.
    std::string installer;
};

} // namespace services
