#pragma once

struct CinemaEntry;
struct Goods;

namespace Report {

/// Call this for prizes and strikes, but not for chests, which send their own reports.
void CinemaEntryClaimed(const CinemaEntry& entry, const Goods& given);
void CinemaRevealBought(int pathUid, int gems);

} // namespace Report
