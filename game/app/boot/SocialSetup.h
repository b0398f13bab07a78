#pragma once

namespace SocialSetup {

/// Tells the social network that the game is running, and stops game time while one of its dialogs covers the game.
void Begin();

} // namespace SocialSetup
