#pragma once

/// The implementation of `korvane --notices`: shows the reminder that is due, and sets the timer for the next one. It
/// opens no window, and doesn't touch the saves or the lock on their folder.
namespace services::NoticeCourier {

/// Returns the program's exit code.
int Run();

} // namespace services::NoticeCourier
