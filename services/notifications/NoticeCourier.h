#pragma once

/// What `korvane --notices` does: it shows the reminder that is due, and sets the timer for the next. It opens no
/// window, and leaves the saves and the lock on their folder alone.
namespace services::NoticeCourier {

/// Answers the program's exit code.
int Run();

} // namespace services::NoticeCourier
