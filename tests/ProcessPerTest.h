#pragma once

/// Runs each test in a process of its own, since a game has many singletons and two games don't fit into one process.
/// All are forked from a process that has started already, which with sanitizers takes longer than most tests.
class ProcessPerTest {
public:
    /// If several tests are chosen, returns true in a new process for each of them, which then runs that test only. The
    /// first process prints all failures and exits. A test that fails gets a second try, alone, unless a sanitizer
    /// reported an error: on a busy machine, and even more with sanitizers, a test can exceed a time limit without
    /// being at fault.
    static bool Begin();
    /// Exits from such a process at once, because with sanitizers, destroying all globals takes longer than most tests.
    [[noreturn]] static void End(int exitCode);
};
