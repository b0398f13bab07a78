#include "services/content/ContentHost.h"

#include "engine/platform/Files.h"

#include <stdexcept>

namespace services {
namespace {

class FileContentHost final : public ContentHost {
public:
    void Get(const std::string& address, Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [this, address] {
            constexpr std::string_view scheme = "file:";
            if (!address.starts_with(scheme)) throw std::runtime_error("No host answers at " + address);
            engine::FileContent file = engine::ReadFile(folder / address.substr(scheme.size()));
            if (!file) throw std::runtime_error("There is nothing at " + address);
            return std::move(file.bytes);
        });
    }
};

} // namespace

ContentHost& ContentHost::Instance() {
    static FileContentHost host;
    return host;
}

} // namespace services
