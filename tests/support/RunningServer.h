#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Runs a real `korvane-server` on the loopback for as long as this object exists.
class RunningServer {
public:
    struct Settings {
        std::vector<std::string> options;
        bool keepsLog = false; ///< Needed for `Log`. If false, the server logs to this process's output.
        std::string database;  ///< PostgreSQL's address, or empty for SQLite.
    };
    RunningServer() : RunningServer(Settings()) {}
    explicit RunningServer(const Settings& settings);
    ~RunningServer();
    RunningServer(const RunningServer&) = delete;

    std::string address; ///< The address that the server prints.

    void Signal(int signal) const;
    bool HasEnded();
    double ProcessorSeconds() const;
    double ResidentMegabytes() const;
    std::string Log() const;

private:
    std::filesystem::path folder;
    int process = 0;
};
