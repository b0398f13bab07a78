#pragma once

#include "services/cloud/CloudService.h"

#include <filesystem>

namespace services {

/// The place where content bundles are published.
class ContentHost : public CloudService {
public:
    static ContentHost& Instance();

    /// Gets the file at an address: "file:" for files beside the program, "cloud:" for the cloud's files.
    void Get(const std::string& address, Callback<std::string> done);

    /// "file:" addresses are relative to this folder, and can't leave it.
    std::filesystem::path folder;
};

} // namespace services
