#pragma once

#include "engine/core/Task.h"

#include <filesystem>
#include <string>

namespace services {

/// The player's mail program. Whether he sends a mail is never known.
class MailProgram {
public:
    struct Mail {
        std::string recipient, subject, body;
        std::filesystem::path attachment;
    };

    /// Opens a new mail. The task fails when the desktop can't do that with an attachment.
    static std::shared_ptr<engine::Task> Compose(const Mail& mail);

    /// What is started for it. Without a window nothing opens, unless a test names a program of its own here.
    inline static std::string opener;
};

} // namespace services
