/*
 * Compares two records in two ways: by three amounts, with a message for people, or in full by
 * their JSON text.
 */
#include "game/persistence/record/RecordComparison.h"

#include "engine/core/Json.h"
#include "game/persistence/record/UserDataInfo.h"
#include "game/persistence/record/fields/WalletFields.h"

#include <fmt/core.h>

// Checks gold, gems and trophies in this order and stops at the first difference. Own gold of 4200
// against 5000 gives "Gold was mismatched 4200-5000", even if the gems differ too.
RecordComparison RecordComparison::EqualsUserData(const UserDataInfo& own, const UserDataInfo& other) {
    const struct {
        const char* subject;
        int own, other;
    } amounts[] = {{"Gold was", own.wallet.freemiumCurrency, other.wallet.freemiumCurrency},
                   {"Gems were", own.wallet.premiumCurrency, other.wallet.premiumCurrency},
                   {"Trophies were", own.TotalTrophies(), other.TotalTrophies()}};
    for (const auto& each : amounts)
        if (each.own != each.other)
            return {false, fmt::format("{} mismatched {}-{}", each.subject, each.own, each.other)};
    return {true, "All checked properties are equal"};
}

// Sees only what `ToJson` writes, so a field left out of the JSON can't make records differ.
bool RecordComparison::Equals(const UserDataInfo& own, const UserDataInfo& other) {
    return engine::ToJson(own) == engine::ToJson(other);
}
