/*
 * Describes the two base fields, which thereby become columns of a table.
 */
#include "game/accounts/statistics/GameStat.h"

#include "engine/core/Fields.h"

void GameStat::Describe(engine::Fields& f) { f("Timestamp", Timestamp)("HideFromGraphs", HideFromGraphs); }
