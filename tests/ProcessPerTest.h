#pragma once

/// Runs each test in a process of its own, since a process can't run two games at once.
/// These processes are forked from one that has already started, because starting takes long with sanitizers.
class ProcessPerTest {
public:
    /// If several tests are chosen, returns true in a new process for each of them, which then runs that test only. The
    /// first process prints all failures and exits. A test that fails gets a second try, alone, unless a sanitizer
    /// reported an error: on a busy machine, and even more with sanitizers, a test can exceed a time limit without
    /// being at fault.
    static bool Begin();
    /// Exits from a test's process at once, because destroying all globals takes long with sanitizers.
    [[noreturn]] static void End(int exitCode);
};
