#include "game/core/time/QuestTime.h"

#include "engine/core/Fields.h"

void QuestTime::Describe(engine::Fields& f) { f("timeRemaining", timeRemaining)("timeString", timeString); }
