#pragma once

#include <filesystem>
#include <string>

/// A real `korvane-server` on a free port of this machine's loopback, for as long as this object lives.
class RunningServer {
public:
    RunningServer();
    ~RunningServer();
    RunningServer(const RunningServer&) = delete;

    std::string address; ///< As it prints it.

    void Signal(int signal) const;
    bool HasEnded();
    double ProcessorSeconds() const;

private:
    std::filesystem::path folder;
    int process = 0;
};
