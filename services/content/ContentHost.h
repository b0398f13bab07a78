#pragma once

#include "services/Service.h"

#include <filesystem>

namespace services {

/// Where content bundles are published.
class ContentHost : public Service {
public:
    static ContentHost& Instance();

    /// The file at an address.
    virtual void Get(const std::string& address, Callback<std::string> done) = 0;

    /// What "file:" addresses without a leading slash begin at.
    std::filesystem::path folder;
};

} // namespace services
