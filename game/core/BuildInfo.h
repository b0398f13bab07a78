#pragma once

/// The commit, branch and time of this build, filled in by the build system. The commit and branch are "-1" if the
/// sources aren't in a Git repository.
struct BuildInfo {
    static const char* const commitHash;
    static const char* const branch;
    static const char* const buildTime; ///< In UTC. Stays the same while the commit does.
};
