#pragma once

/// A process of its own for each test: a game has one of most things, so two of them don't fit into one process. They
/// fork from one that has started already, for with the sanitizers a start takes longer than most tests.
class ProcessPerTest {
public:
    /// If several tests are chosen, this comes back with true in a new process for each, which runs it alone. The first
    /// process prints what fails, and ends with it. On a busy machine, and with sanitizers more so, time limits pass
    /// that are none of a test's business: a failure gets a second try, alone, unless a sanitizer complained.
    static bool Begin();
    /// Ends such a process at once: the sanitizers take longer to let go of all globals than most tests run.
    [[noreturn]] static void End(int exitCode);
};
