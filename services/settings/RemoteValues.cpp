#include "services/settings/RemoteValues.h"

#include "engine/assets/Assets.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace services {
namespace {

constexpr const char* publishedName = "published-settings.json";

std::filesystem::path Published() { return engine::Folders::Data() / publishedName; }
std::filesystem::path Fetched() { return engine::Folders::Cache() / "fetched-settings.json"; }

nlohmann::json Parse(const std::string& text) {
    nlohmann::json settings = nlohmann::json::parse(text);
    if (!settings.is_object()) throw std::runtime_error("The published settings are no record");
    return settings;
}

class LocalRemoteValues final : public RemoteValues {
public:
    void Fetch(Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [] {
            const engine::FileContent file = engine::ReadFile(Published());
            if (file.status == engine::FileContent::Status::Unreadable) throw std::runtime_error(file.error);
            nlohmann::json settings = Parse(engine::Assets::TryRead(publishedName).value_or("{}"));
            if (file) settings.update(Parse(file.bytes));
            const std::string text = settings.dump();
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
