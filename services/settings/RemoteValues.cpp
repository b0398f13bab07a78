#include "services/settings/RemoteValues.h"

#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace services {
namespace {

std::filesystem::path Published() { return engine::Folders::Data() / "published-settings.json"; }
std::filesystem::path Fetched() { return engine::Folders::Cache() / "fetched-settings.json"; }

class LocalRemoteValues final : public RemoteValues {
public:
    void Fetch(Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [] {
            const engine::FileContent file = engine::ReadFile(Published());
            if (file.status == engine::FileContent::Status::Unreadable) throw std::runtime_error(file.error);
            const std::string text = file ? file.bytes : "{}";
            if (!nlohmann::json::parse(text).is_object())
                throw std::runtime_error("The published settings are no record");
            if (engine::ReadFile(Fetched()).bytes != text) engine::WriteFile(Fetched(), text);
            return Nothing();
        });
    }

    void Activate(Callback<bool> done) override {
        Reply<bool>(std::move(done), [this] {
            std::map<std::string, std::string> values;
            const nlohmann::json fetched = nlohmann::json::parse(engine::ReadFile(Fetched()).bytes);
            for (const auto& [key, value] : fetched.items())
                values[key] = value.is_string() ? value.get<std::string>() : value.dump();
            const bool changed = values != active;
            active = std::move(values);
            return changed;
        });
    }

    const std::map<std::string, std::string>& All() const override { return active; }
    bool HasFetched() const override {
        std::error_code noRights;
        return std::filesystem::exists(Fetched(), noRights);
    }

private:
    std::map<std::string, std::string> active;
};

} // namespace

RemoteValues& RemoteValues::Instance() {
    static LocalRemoteValues values;
    return values;
}

} // namespace services
