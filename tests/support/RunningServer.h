#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// A real `korvane-server` on a free port of this machine's loopback, for as long as this object lives.
class RunningServer {
public:
    struct Settings {
        std::vector<std::string> options;
        bool keepsLog = false; ///< For `Log`. Else it goes to this process's own.
        std::string database;  ///< PostgreSQL's address. Empty: SQLite.
    };
    RunningServer() : RunningServer(Settings()) {}
    explicit RunningServer(const Settings& settings);
    ~RunningServer();
    RunningServer(const RunningServer&) = delete;

    std::string address; ///< As it prints it.

    void Signal(int signal) const;
    bool HasEnded();
    double ProcessorSeconds() const;
    double ResidentMegabytes() const;
    std::string Log() const;

private:
    std::filesystem::path folder;
    int process = 0;
};
