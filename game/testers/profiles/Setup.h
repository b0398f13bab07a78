#pragma once

namespace NbPlayTests::TestBank::Setup {

/// Has every owner of one of the player's files read it again.
void ReloadAllFiles();

} // namespace NbPlayTests::TestBank::Setup
