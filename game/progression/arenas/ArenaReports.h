#pragma once

/// Reports events in the arenas to analytics.
namespace Report {

/// Reports that the player tried to enter the arena without having enough coins.
void EntryFeeUnaffordable(int arena);

} // namespace Report
