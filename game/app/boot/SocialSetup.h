#pragma once

namespace SocialSetup {

/// Tells the social network that the game runs, and stops game time whenever one of its dialogs covers the game.
void Begin();

} // namespace SocialSetup
