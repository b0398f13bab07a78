#pragma once

/// Who meets in the tutorial matches. It is all written into the match's description, so nothing has to be undone.
namespace TutorialProfiles {

/// Master Orrin: in co-op beside the player's own deck, in the duel with the starters on both sides.
void SetTutorialProfiles(bool pvpTut, bool coopTut);
/// The duel's script counts on plain towers, also from a veteran who plays it again.
void LevelThePlayer();

} // namespace TutorialProfiles
