#pragma once

#include "game/core/texts/LocText.h"
#include "game/goods/Goods.h"

#include <cstdint>
#include <optional>

/// The record of a promo code, as the operator has stored it.
struct PromoInfo {
    struct Metadata {
        bool enable = false;
        int max_claim = 0; ///< Claims left. The game never decreases it.
        std::int64_t valid_until = 0;
        bool require_cloud_login = false, re_redeemable = false;
        std::string min_version;
        int max_arena = 0, min_arena = 0; ///< Below 0, there is no limit.

        bool operator==(const Metadata&) const = default;
        std::size_t Hash() const;
        void Describe(engine::Fields& f);
    };
    struct Cards {
        int card_id = 0, amount = 0;
        auto operator<=>(const Cards&) const = default;
        std::size_t Hash() const;
        void Describe(engine::Fields& f);
    };
    struct Chest {
        int chest_id = 0, amount = 0;
        auto operator<=>(const Chest&) const = default;
        std::size_t Hash() const;
        void Describe(engine::Fields& f);
    };

    Metadata metadata;
    int coins = 0, gems = 0, event_tickets = 0;
    std::vector<Cards> cards_package;
    /// For each rarity, the copies of one random card.
    int nof_commons = 0, nof_rare = 0, nof_epic = 0, nof_legendary = 0;
    std::vector<Chest> chests;
    bool grant_korvane_pass = false; ///< Can't be combined with other rewards.

    struct Refusal {
        LocText message;
        bool isFinal = false; ///< Whether the player's pending claim to this code is deleted from the cloud.
    };
    /// Returns why `metadata` doesn't let this player redeem the code now, or nothing if it does. Pending claims
    /// (`isFromWeb`) ignore `max_claim`.
    std::optional<Refusal> Judge(const std::string& code, bool isFromWeb) const;

    Goods Currencies() const;
    Goods ListedCards() const;
    Goods RandomCards() const;

    /// Returns whether the records are equal, ignoring the order of their lists.
    bool operator==(const PromoInfo& other) const;
    std::size_t Hash() const;
    void Describe(engine::Fields& f);
};
