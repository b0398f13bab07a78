#include "game/progression/quests/QuestTime.h"

#include "engine/core/Fields.h"

void QuestTime::Describe(engine::Fields& f) { f("timeRemaining", timeRemaining)("timeString", timeString); }
