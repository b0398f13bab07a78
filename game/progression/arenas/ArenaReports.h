#pragma once

/// What analytics hear of the arenas.
namespace Report {

/// The player would have played there, but lacks the coins to enter.
void EntryFeeUnaffordable(int arena);

} // namespace Report
