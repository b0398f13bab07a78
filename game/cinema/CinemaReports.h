#pragma once

struct CinemaEntry;
struct Goods;

namespace Report {

/// Also call this for strikes. Chests send their own reports.
void CinemaEntryClaimed(const CinemaEntry& entry, const Goods& given);
void CinemaRevealBought(int pathUid, int gems);

} // namespace Report
