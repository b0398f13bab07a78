#pragma once

#include <fcntl.h>
#include <string>
#include <sys/stat.h>
#include <unistd.h>

namespace services {

/// Opens standard output and error again in non-blocking mode, which then applies to this process only. A paused
/// terminal (Ctrl+S) loses lines, instead of stopping the thread that writes them. Files never make a writer wait.
/// Output to a file is appended, so that programs that share the file don't overwrite one another's lines.
inline void StopWaitingForTerminal() {
    for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) {
        struct stat output = {};
        if (fstat(stream, &output) == 0 && S_ISREG(output.st_mode)) {
            fcntl(stream, F_SETFL, O_APPEND);
            continue;
        }
        const std::string path = "/proc/self/fd/" + std::to_string(stream);
        const int own = open(path.c_str(), O_WRONLY | O_APPEND | O_NONBLOCK | O_NOCTTY | O_CLOEXEC);
        if (own >= 0) dup2(own, stream), close(own);
    }
}

} // namespace services
