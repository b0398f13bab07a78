#include "services/mail/MailProgram.h"

#include "engine/window/Window.h"
#include "services/eventlog/EventLog.h"

#include <cstring>
#include <fmt/core.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace services {
namespace {

/// Starts a program without a shell, so the arguments may contain any characters.
pid_t StartOpener(std::vector<std::string> command) {
    std::vector<char*> arguments;
    for (std::string& each : command) arguments.push_back(each.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addclosefrom_np(&actions, 3); // the child gets only the standard streams
    pid_t child = 0;
    const int error = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) throw std::runtime_error(fmt::format("Can't start {}: {}", command[0], std::strerror(error)));
    return child;
}

} // namespace

std::shared_ptr<engine::Task> MailProgram::Compose(const Mail& mail) {
    EventLog::Write("mail", mail.recipient, {{"subject", mail.subject}, {"attachment", mail.attachment.string()}});
    const auto task = engine::Task::Open();
    if (opener.empty() && !engine::Window::IsOpen()) {
        task->Complete();
        return task;
    }
    try {
        if (mail.recipient.starts_with('-')) throw std::invalid_argument("Invalid mail address");
        const pid_t child =
            StartOpener({opener.empty() ? "xdg-email" : opener, "--utf8", "--subject", mail.subject, "--body",
                         mail.body, "--attach", std::filesystem::absolute(mail.attachment).string(), mail.recipient});
        // The program may run as long as the mail program does, so neither the thread pool nor the end of the game
        // waits for it.
        std::thread([child, task] {
            int status = 0;
            while (waitpid(child, &status, 0) < 0 && errno == EINTR) {
            }
            if (status == 0) task->Complete();
            else task->Fail(std::make_exception_ptr(std::runtime_error("The desktop has no mail program")));
        }).detach();
    } catch (...) {
        task->Fail(std::current_exception());
    }
    return task;
}

} // namespace services
