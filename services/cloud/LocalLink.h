#pragma once

#include "services/cloud/CloudLink.h"

#include <cstdint>
#include <filesystem>

namespace services {

/// A connection to the backend inside this game. The backend keeps its database in the player's folder, and runs as
/// long as any such connection is open.
class LocalLink final : public CloudLink {
public:
    /// Moves a database aside if it can't be read.
    LocalLink();
    /// The backend still makes the writes that were sent.
    ~LocalLink() override;

    static std::filesystem::path DatabaseFile();

    void Send(std::vector<std::string> messages) override;
    News Receive() override;
    void Wait(bool expectsNews) override;

private:
    struct Host;
    std::shared_ptr<Host> host; ///< Null if the backend can't be started.
    std::uint64_t id = 0;
    std::string whyNot;
};

} // namespace services
