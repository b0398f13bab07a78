#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"
#include "services/store/Receipt.h"

#include <vector>

namespace services {

/// The store that the game was installed from. On this machine it is a practice store, in which no money moves.
///
/// An order is open from the moment the player accepts it until the game confirms it, and is delivered again after
/// every `Initialize` meanwhile.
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

    /// Makes purchases possible, and answers the products as the store sells them.
    virtual void Initialize(std::string packageName, std::vector<Product> products,
                            Callback<std::vector<Product>> done) = 0;
    /// Asks the player, and ends in one of the two events. The payload, some kilobytes of text at most, comes back in
    /// the receipt.
    virtual void Purchase(const std::string& productId, const std::string& developerPayload) = 0;
    /// The goods are safe with the player.
    virtual void Confirm(const std::string& orderId) = 0;
    /// Delivers again all that lasts.
    virtual void Restore(Callback<Nothing> done) = 0;
    /// What receipts are checked against.
    virtual std::string PublicKey() = 0;

    engine::Event<const Receipt&> onDelivered;
    engine::Event<const Failure&> onFailed;

    /// The store wants its dialog shown. Whoever draws it brings the player's answer.
    engine::Event<const Product&> onDialog;
    virtual void AnswerDialog(bool buys) = 0;
    engine::Event<> onDialogAnswered;

    /// What testers want of the next purchase.
    enum class NextAnswer { Normal, Declined, Slow, Silent, BadlySigned };
    NextAnswer nextAnswer = NextAnswer::Normal;

    /// The store's own question for a rating: first it is prepared, then shown. Showing answers when it is gone.
    virtual void PrepareReview(Callback<Nothing> done) = 0;
    virtual void ShowReview(Callback<Nothing> done) = 0;

    /// The store's program that installed the game, such as "com.android.vending". Empty when none did.
    std::string installer;
};

} // namespace services
