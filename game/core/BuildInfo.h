#pragma once

/// Where this program was built from. The build fills it in; "-1" when the sources came without a repository.
struct BuildInfo {
    static const char* const commitHash;
    static const char* const branch;
    static const char* const buildTime; ///< When this commit was first built here.
};
