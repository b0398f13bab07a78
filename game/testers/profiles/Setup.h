#pragma once

namespace NbPlayTests::TestBank::Setup {

/// Makes every owner of one of the player's files read the file again.
void ReloadAllFiles();

} // namespace NbPlayTests::TestBank::Setup
