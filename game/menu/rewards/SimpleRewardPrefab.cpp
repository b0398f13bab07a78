/*
 * Registers SimpleRewardPrefab with the engine through one static object.
 */
#include "game/menu/rewards/SimpleRewardPrefab.h"

static const engine::Registered<SimpleRewardPrefab> registeredSimpleRewardPrefab;
