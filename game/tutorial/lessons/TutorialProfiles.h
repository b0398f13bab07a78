#pragma once

/// The players in tutorial matches. Everything is written into the match's description, so nothing has to be undone.
namespace TutorialProfiles {

/// Makes Master Orrin the other player. In co-op, he plays beside the player's own deck. In the duel, both sides have
/// the starter cards.
void SetTutorialProfiles(bool pvpTut, bool coopTut);
/// Removes the player's critical multiplier and card perks, because the duel's script relies on plain towers. Veterans
/// can repeat the duel, too.
void LevelThePlayer();

} // namespace TutorialProfiles
