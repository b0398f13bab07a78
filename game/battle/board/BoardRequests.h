#pragma once

namespace TDCore {

class Merge;
class UnitTower;

/// Only the master builds and removes towers. A guest only asks for an action and names the towers, cards or nodes
/// involved. The master performs it for the guest's side as it would for a bot, with its own random numbers and values,
/// and sends the result.
class BoardRequests {
public:
    // The guest sends these. A tower that it wants to merge, move or remove stops acting until the master replies.
    static void AskToBuy();
    /// Asks for a tower on the node that the player has chosen.
    static void AskToBuild(const UnitTower& card, int node);
    static void AskToMerge(UnitTower& dragged, UnitTower& target);
    static void AskToMove(UnitTower& tower, int node);
    static void AskToRemove(UnitTower& tower);
    static void AskToRefill(UnitTower& tower, UnitTower& filler);
    static void AskToSell(UnitTower& tower);
    static void AskToUpgrade(UnitTower& tower, int option);
    /// Lets a tower that waits for the master's reply act again.
    static void Release(UnitTower& tower);

    /// The master sends this before it removes the merging towers of either side, so that the guest can show the merge.
    static void SendMerge(const Merge& merge);
    static void SendMergeResult(const Merge& merge, UnitTower* result);
    /// The master sends this when it begins to sell a tower or raise its level, so that the guest's copy does the same.
    static void SendWork(UnitTower& tower, bool isSale);
};

} // namespace TDCore
