/*
 * Runs the server as a child process with a temporary folder of its own, and learns its address
 * from a pipe on its standard output. Afterwards the process ID is the only link to it, for
 * signals, waiting and measurements.
 */
#include "tests/support/RunningServer.h"

#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

RunningServer::RunningServer(const Settings& settings)
    : folder(fs::temp_directory_path() / ("korvane-server-" + std::to_string(getpid()))) {
    // The server is expected beside the test's executable, whatever the working directory is.
    const fs::path program = fs::read_symlink("/proc/self/exe").replace_filename("korvane-server");
    std::vector<const char*> arguments{"korvane-server", "--listen",    "127.0.0.1", "--port", "0",
                                       "--data",         folder.c_str()};
    for (const std::string& option : settings.options) arguments.push_back(option.c_str());
    arguments.push_back(nullptr);
    fs::create_directories(folder);
    const fs::path log = folder / "log.txt";
    int output[2];
    if (pipe(output) != 0 || (process = fork()) < 0) throw std::runtime_error("Can't start the server");
    if (process == 0) {
        // The kernel then kills the server if the thread that started it ends without running the
        // destructor.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        std::signal(SIGHUP, SIG_DFL); // or the server would ignore it under `nohup ./test`
        dup2(output[1], STDOUT_FILENO);
        if (settings.keepsLog) dup2(creat(log.c_str(), 0600), STDERR_FILENO);
        setenv("KORVANE_DATABASE", settings.database.c_str(), 1);
        execv(program.c_str(), const_cast<char**>(arguments.data()));
        // Reached only if `execv` fails. `_exit` skips the exit handlers that were copied from the
        // test.
        _exit(1);
    }
    // With this copy open, the loop below would wait forever for a server that ends without
    // printing.
    close(output[1]);
    std::string line;
    for (char letter; read(output[0], &letter, 1) == 1 && letter != ' ';) line += letter;
    if (!line.starts_with("KORVANE_SERVER=")) throw std::runtime_error("The server didn't start");
    address = line.substr(line.find('=') + 1);
}

RunningServer::~RunningServer() {
    // Once the process has been reaped, its ID may belong to another one, so it must not be
    // signalled.
    if (!HasEnded()) {
        Signal(SIGKILL);
        waitpid(process, nullptr, 0);
    }
    std::error_code leftBehind;
    fs::remove_all(folder, leftBehind);
}

void RunningServer::Signal(int signal) const { kill(process, signal); }

// The result is 0 while the server runs, its ID when this call reaps it, and -1 in later calls.
bool RunningServer::HasEnded() { return waitpid(process, nullptr, WNOHANG) != 0; }

double RunningServer::ProcessorSeconds() const {
    clockid_t clock{};
    timespec used{};
    if (clock_getcpuclockid(process, &clock) != 0 || clock_gettime(clock, &used) != 0)
        throw std::runtime_error("The server has ended");
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
}

double RunningServer::ResidentMegabytes() const {
    double pages = 0, residentPages = 0;
    // Both numbers stay 0 if the file can't be opened. With pages of 4096 bytes, 25,000 resident
    // pages give 102.4 MB.
    std::ifstream("/proc/" + std::to_string(process) + "/statm") >> pages >> residentPages;
    return residentPages * getpagesize() / 1e6;
}

std::string RunningServer::Log() const {
    std::ifstream file(folder / "log.txt");
    return {std::istreambuf_iterator<char>(file), {}};
}
