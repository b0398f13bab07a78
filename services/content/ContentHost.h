#pragma once

#include "services/cloud/CloudService.h"

#include <filesystem>

namespace services {

/// Where content bundles are published.
class ContentHost : public CloudService {
public:
    static ContentHost& Instance();

    /// The file at an address: "file:" beside the program, "cloud:" among the cloud's files.
    void Get(const std::string& address, Callback<std::string> done);

    /// What "file:" addresses without a leading slash begin at.
    std::filesystem::path folder;
};

} // namespace services
