#include "services/content/ContentHost.h"

#include "engine/platform/Files.h"

#include <algorithm>
#include <stdexcept>

namespace services {
namespace {

constexpr double longestDownload = 600; // seconds

/// Returns the part after the scheme, or nothing if the address has another scheme.
std::optional<std::string> After(std::string_view scheme, const std::string& address) {
    return address.starts_with(scheme) ? std::optional(address.substr(scheme.size())) : std::nullopt;
}

} // namespace

ContentHost& ContentHost::Instance() {
    static ContentHost host;
    return host;
}

void ContentHost::Get(const std::string& address, Callback<std::string> done) {
    if (const auto path = After("cloud:", address)) {
        const auto read = [address](const backend::Reply& reply) {
            const backend::Found& file = reply.found.at(0);
            if (!file.exists) throw Failed{Failure::Missing, "There is no file at " + address};
            return file.value;
        };
        return Request(backend::Read{{{backend::Place::Kind::File, *path}}}, std::move(done), read, longestDownload);
    }
    Reply<std::string>(std::move(done), [this, address] {
        const std::optional<std::filesystem::path> path = After("file:", address);
        if (!path) throw std::runtime_error("Unsupported address: " + address);
        // Only read files below the program's folder. Reading a device, for example, might never end.
        if (path->is_absolute() || std::ranges::find(*path, "..") != path->end())
            throw std::runtime_error("Contents can't be outside the program's folder: " + address);
        engine::FileContent file = engine::ReadFile(folder / *path);
        if (!file) throw std::runtime_error("There is no file at " + address);
        return std::move(file.bytes);
    });
}

} // namespace services
