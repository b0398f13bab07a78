#pragma once

/// A process of its own for each test, as `ctest` gives it, but forked from one that has started already. With the
/// sanitizers a start takes longer than most tests.
class EachApart {
public:
    /// Comes back in a new process for each of the chosen tests, which is then the only one that runs there. The first
    /// process prints what fails, and ends with it. Sanitizers slow a machine down until time limits pass that are none
    /// of their business: a failure of which they don't complain gets a second try, alone.
    static void Begin(int jobs);
    /// Ends such a process at once: the sanitizers take longer to let go of all globals than most tests run.
    [[noreturn]] static void End(int exitCode);
};
