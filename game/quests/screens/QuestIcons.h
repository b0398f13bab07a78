#pragma once

#include "game/stats/QuestType.h"

const char* IconOfQuest(QuestType type);
