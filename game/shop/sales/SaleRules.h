#pragma once

#include <cstdint>
#include <string>

struct IAPItem;

/// Rules for sales, such as which ones a player can be offered, and how long to wait between two offers.
namespace SaleRules {

/// Returns the first rule that prevents this player from getting the offer now, as a text for the log. Returns an empty
/// text if there is none.
std::string ReasonNotToOffer(const IAPItem& item);
/// Returns whether enough time has passed since the last offer. Collections can make several offers before they wait.
bool IsCooldownOver(const IAPItem& item);
/// Records an offer, which restarts the waiting time.
void NoteOffer(const IAPItem& item);
/// Forgets when the last sale outside a collection was offered, so that the next one doesn't have to wait.
void ForgetLastOffer();
/// Returns the end of a sale that begins now.
std::int64_t EndOf(const IAPItem& item);
/// Returns whether the item can be drawn as the daily sale. Checks far fewer rules than `ReasonNotToOffer`: dates, for
/// example, don't matter.
bool MayBeDrawn(const IAPItem& item);

/// Returns the ticks that a pref contains as text, or `otherwise` if there are none.
std::int64_t StoredTicks(const std::string& key, std::int64_t otherwise);

} // namespace SaleRules
