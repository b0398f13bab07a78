#pragma once

#include "engine/core/Task.h"

#include <filesystem>
#include <string>

namespace services {

/// The player's mail program. The game never learns whether a mail was sent.
class MailProgram {
public:
    struct Mail {
        std::string recipient, subject, body;
        std::filesystem::path attachment;
    };

    /// Opens a new mail. The task fails if the desktop can't open one with an attachment.
    static std::shared_ptr<engine::Task> Compose(const Mail& mail);

    /// The program that tests start instead of the desktop's. If empty, nothing opens without a window.
    inline static std::string opener;
};

} // namespace services
