#include "services/settings/RemoteValues.h"

#include "engine/assets/Assets.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/backend/Secrets.h"
#include "services/cloud/CloudApp.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace services {
namespace {

constexpr const char* publishedName = "published-settings.json";

std::filesystem::path OfTesters() { return engine::Folders::Data() / publishedName; }
std::filesystem::path Fetched() { return engine::Folders::Cache() / "fetched-settings.json"; }
std::filesystem::path LastOfServer() {
    return engine::Folders::Cache() / ("settings-" + backend::HashOf(CloudApp::ServerName()).substr(0, 16) + ".json");
}

nlohmann::json Parse(const std::string& text) {
    nlohmann::json settings = nlohmann::json::parse(text);
    if (!settings.is_object()) throw std::runtime_error("The published settings aren't a JSON object");
    return settings;
}

void Remember(const std::filesystem::path& file, const std::string& text) {
    if (engine::ReadFile(file).bytes != text) engine::WriteFileUnsynced(file, text);
}

nlohmann::json LayerOfServer(const backend::Reply& reply) {
    const bool isAnswered = reply && !reply.found.empty();
    const std::string text = isAnswered ? reply.found.front().value : engine::ReadFile(LastOfServer()).bytes;
    if (isAnswered) Remember(LastOfServer(), text);
    const nlohmann::json layer = nlohmann::json::parse(text, nullptr, false);
    return layer.is_object() ? layer : nlohmann::json::object();
}

void StoreLayers(const backend::Reply& reply) {
    const engine::FileContent ofTesters = engine::ReadFile(OfTesters());
    if (ofTesters.status == engine::FileContent::Status::Unreadable) throw std::runtime_error(ofTesters.error);
    nlohmann::json settings = Parse(engine::Assets::TryRead(publishedName).value_or("{}"));
    settings.update(LayerOfServer(reply));
    if (ofTesters) settings.update(Parse(ofTesters.bytes));
    Remember(Fetched(), settings.dump());
}

} // namespace

RemoteValues& RemoteValues::Instance() {
    static RemoteValues values;
    return values;
}

RemoteValues::RemoteValues() {
    CloudApp::Instance().onConnected.Subscribe(this, [this] {
        if (std::exchange(hasMissedServer, false)) Ask(&StoreLayers);
    });
}

void RemoteValues::Ask(Handler take) {
    Send(backend::Read{{{backend::Place::Kind::Node, "settings"}}}, [this, take = std::move(take)](const auto& reply) {
        hasMissedServer = !reply;
        take(reply);
    });
}

void RemoteValues::Fetch(Callback<Nothing> done) {
    Ask([this, done = std::move(done)](const backend::Reply& reply) {
        Answer<Nothing> answer{std::nullopt, faults.error};
        try {
            if (faults.error.empty()) {
                StoreLayers(reply);
                answer.value = Nothing();
            }
        } catch (const std::exception& error) {
            answer.error = error.what();
        }
        if (done) done(answer);
    });
}

void RemoteValues::Activate(Callback<bool> done) {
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

bool RemoteValues::HasFetched() const {
    std::error_code noRights;
    return std::filesystem::exists(Fetched(), noRights);
}

} // namespace services
