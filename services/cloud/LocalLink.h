#pragma once

#include "services/cloud/CloudLink.h"

#include <cstdint>
#include <filesystem>

namespace services {

/// To the backend inside this game, which keeps its database in the player's folder and runs for as long as any link
/// to it is open.
class LocalLink final : public CloudLink {
public:
    /// A database that can't be read is set aside.
    LocalLink();
    /// What was sent is still stored.
    ~LocalLink() override;

    static std::filesystem::path DatabaseFile();

    void Send(std::vector<std::string> messages) override;
    News Receive() override;
    void Wait(bool expectsNews) override;

private:
    struct Host;
    std::shared_ptr<Host> host; ///< None when it can't be started.
    std::uint64_t id = 0;
    std::string whyNot;
};

} // namespace services
