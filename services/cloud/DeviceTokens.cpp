/*
 * Keeps the sign-in tokens in a map in memory, backed by a JSON file in a private folder. `Get`
 * and `Set` both reach the map through `KeptTokens`, which loads the file when needed. `Set`
 * changes the map first and then writes all of it, so a new token works even if writing fails. The
 * server's name is part of each key, so tokens for several servers share one file.
 */
#include "services/cloud/DeviceTokens.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/cloud/CloudApp.h"

#include <nlohmann/json.hpp>

namespace services {
namespace {

namespace fs = std::filesystem;
using Tokens = std::map<std::string, std::string>;

fs::path TokenFile() { return DeviceTokens::PrivateFolder() / "tokens.json"; }

Tokens& KeptTokens() {
    static Tokens tokens;
    static fs::path readFrom;
    // The path is compared at each call, so the map is loaded again if the data folder changes. It
    // is noted before reading, so a missing or broken file is tried once and then counts as empty.
    if (readFrom == TokenFile()) return tokens;
    readFrom = TokenFile();
    tokens.clear();
    const engine::FileContent file = engine::ReadFile(readFrom);
    if (file.status == engine::FileContent::Status::Missing) return tokens;
    try {
        tokens = nlohmann::json::parse(file.bytes).get<Tokens>();
    } catch (const nlohmann::json::exception&) { // the error's text may quote tokens
        engine::Log::Warning(
            "Can't read this device's sign-in tokens, so players must sign in again. The file was moved to {}",
            engine::MoveAside(readFrom).string());
    }
    return tokens;
}

std::string NameOfToken(DeviceTokens::Kind kind) {
    // Must follow the order of `Kind`, whose value is the index: `AnonymousAccount` is 2 and gives
    // "anonymous".
    constexpr const char* kinds[] = {"login", "account", "anonymous"};
    return CloudApp::ServerName() + ' ' + kinds[static_cast<int>(kind)];
}

} // namespace

fs::path DeviceTokens::PrivateFolder() {
    const fs::path folder = engine::Folders::Data() / "cloud";
    std::error_code seenLater;
    fs::create_directories(folder, seenLater);
    fs::permissions(folder, fs::perms::owner_all, seenLater);
    return folder;
}

std::string DeviceTokens::Get(Kind kind) {
    const Tokens& tokens = KeptTokens();
    const auto found = tokens.find(NameOfToken(kind));
    return found != tokens.end() ? found->second : "";
}

void DeviceTokens::Set(Kind kind, const std::string& token) {
    if (Get(kind) == token) return;
    Tokens& tokens = KeptTokens();
    if (token.empty()) tokens.erase(NameOfToken(kind));
    else tokens[NameOfToken(kind)] = token;
    try {
        engine::WriteFile(TokenFile(), nlohmann::json(tokens).dump());
        fs::permissions(TokenFile(), fs::perms::owner_read | fs::perms::owner_write);
    } catch (const std::exception& error) {
        engine::Log::Warning("Can't store the sign-in token, so it is lost when the game closes: {}", error.what());
    }
}

} // namespace services
