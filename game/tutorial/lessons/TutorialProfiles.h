#pragma once

/// The players in tutorial matches. Everything is written into the match's description, so nothing has to be undone.
namespace TutorialProfiles {

/// Makes Master Orrin the other player. In co-op, the player keeps their own deck. In the duel, both sides have the
/// starter cards.
void SetTutorialProfiles(bool pvpTut, bool coopTut);
/// Removes the player's critical multiplier and card perks. Veterans who repeat the duel may have them, but its script
/// relies on plain towers.
void LevelThePlayer();

} // namespace TutorialProfiles
