#pragma once

#include <string>

class CountdownLabel;
class EventRun;
struct RewardLine;

/// What the events' screens put together from numbers.
namespace EventTexts {

/// "20 <sprite=10> 6 <sprite=11>", and on a second line tickets, gems and coins. A chest counts with what is sure.
std::string Contents(const RewardLine& reward);
/// The same for the most that a run can bring.
std::string TopRewards(const EventRun& run);

/// Counts in days, and turns red on the last one.
void CountToEnd(CountdownLabel& label, std::int64_t ticks);

} // namespace EventTexts
