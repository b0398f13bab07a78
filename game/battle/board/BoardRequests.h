#pragma once

#include <string>

struct Sender;

namespace TDCore {

class UnitTower;
struct TowerContract;

/// Only the master builds and removes. The guest asks, and sees what came of it when the master's towers arrive or go.
/// He draws his own cards; the side, the price and the level are for the master to say.
class BoardRequests {
public:
    // The guest.
    static void AskToBuild(const TowerContract& contract);
    static void AskToRemove(UnitTower& tower);

    // The master. Each answers the new tower, or none when he refuses.
    /// A purchase or a gift: a tower of the lowest level on a free node, or with -1 on any.
    static UnitTower* RequestBuildTower(const Sender& sender, int prefabID, int node, bool showMergeEffect,
                                        bool useRsc);
    /// A tower in the place of one or two of the sender's, which he names by their shared ids (0: no second one) and
    /// asks to remove right afterwards. When it is refused, they stay.
    static UnitTower* RequestConditionalBuildTower(const Sender& sender, int prefabID, int node, int level,
                                                   bool showMergeEffect, int oldTowerId, int otherOldTowerId,
                                                   const std::string& towerArgs);
    static void RequestRemoveTower(const Sender& sender, UnitTower& tower);
};

} // namespace TDCore
