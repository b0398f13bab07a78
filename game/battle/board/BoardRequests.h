#pragma once

namespace TDCore {

class Merge;
class UnitTower;

/// Only the master builds and removes. A guest sends him the deed and the towers, and nothing else: the master does it
/// for the guest's side as he would for a bot's, with his own chance and his own numbers. What comes of it arrives as
/// the master's towers come and go.
class BoardRequests {
public:
    // The guest. Towers that he has given away rest until the master has answered.
    static void AskToBuy();
    /// Where players build by hand.
    static void AskToBuild(const UnitTower& card, int node);
    static void AskToMerge(UnitTower& dragged, UnitTower& target);
    static void AskToMove(UnitTower& tower, int node);
    static void AskToRemove(UnitTower& tower);
    static void AskToRefill(UnitTower& tower, UnitTower& filler);
    static void AskToSell(UnitTower& tower);
    static void AskToUpgrade(UnitTower& tower, int option);
    /// A tower that was given away stays after all.
    static void Release(UnitTower& tower);

    /// The master shows the guest a merge of either side, before its towers go.
    static void SendMerge(const Merge& merge);
    static void SendMergeResult(const Merge& merge, UnitTower* result);
    /// The master has begun to sell a tower, or to raise its level: the guest's does the same.
    static void SendWork(UnitTower& tower, bool isSale);
};

} // namespace TDCore
