#pragma once

struct CinemaEntry;
struct Goods;

namespace Report {

/// Also of a strike. Chests report themselves.
void CinemaEntryClaimed(const CinemaEntry& entry, const Goods& given);
void CinemaRevealBought(int pathUid, int gems);

} // namespace Report
