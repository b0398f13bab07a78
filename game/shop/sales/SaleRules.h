#pragma once

#include <cstdint>
#include <string>

struct IAPItem;

/// Who may be offered which sale, and how long after the last one.
namespace SaleRules {

/// The first rule that keeps the item from this player now, in words for the log. Empty when none does.
std::string ReasonNotToOffer(const IAPItem& item);
/// Its wait after the last offer is over.
bool IsCooldownOver(const IAPItem& item);
/// Begins the wait for the next one.
void NoteOffer(const IAPItem& item);
/// As if no sale outside a collection had been offered for ages.
void ForgetLastOffer();
/// Of a sale that begins now.
std::int64_t EndOf(const IAPItem& item);
/// The hourly draw asks far less: neither dates nor trophies.
bool MayBeDrawn(const IAPItem& item);

/// Ticks that a pref holds as text.
std::int64_t StoredTicks(const std::string& key, std::int64_t otherwise);

} // namespace SaleRules
