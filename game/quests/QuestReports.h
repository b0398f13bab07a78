#pragma once

struct Goods;
struct Quest;

namespace Report {
/// `what` is "begin", "refresh", "complete" or "expire".
void QuestEvent(const char* what, const Quest& quest);
void QuestsOfSeasonExpired(int count);
void QuestRedeemed(const Quest& quest, const Goods& goods, int hearts);
void QuestsOpened();
} // namespace Report
