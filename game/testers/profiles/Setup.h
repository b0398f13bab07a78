#pragma once

namespace NbPlayTests::TestBank::Setup {

/// Makes the game read the player's files again.
void ReloadAllFiles();

} // namespace NbPlayTests::TestBank::Setup
