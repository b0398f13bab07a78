#include "game/ui/rewards/SimpleRewardPrefab.h"

static const engine::Registered<SimpleRewardPrefab> registeredSimpleRewardPrefab;
