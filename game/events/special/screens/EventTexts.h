#pragma once

#include <string>

class CountdownLabel;
class EventRun;
struct RewardLine;

/// Texts that the events' screens build from numbers.
namespace EventTexts {

/// Returns a reward's contents with icons. The first line has the cards of each rarity, such as "20 <sprite=10>", and
/// the second tickets, gems and coins. For chests, counts the guaranteed contents. For a certain card, returns its
/// amount and name instead.
std::string Contents(const RewardLine& reward);
/// Returns what a run earns if the player reaches the last reward, in the two lines of `Contents`.
std::string TopRewards(const EventRun& run);

/// Makes the label count down, and turn red on the last day.
void CountToEnd(CountdownLabel& label, std::int64_t ticks);

} // namespace EventTexts
