/*
 * Parses deployment.json once, on the first lookup, and keeps the result for the rest of the run.
 * Lookups follow a path through the parsed tree, and a missing key or a value of another type
 * gives an empty result instead of an error.
 */
#include "game/core/settings/Deployment.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

json FromFile() {
    const auto text = engine::Assets::TryRead("deployment.json");
    if (!text) {
        engine::Log::Warning("deployment.json is missing, so all features that need it are off.");
        return json::object();
    }
    try {
        return json::parse(*text);
    } catch (const json::exception&) { // not logged, because its message would quote the file
        engine::Log::Error("deployment.json isn't valid JSON, so all features that need it are off.");
        return json::object();
    }
}

const json& Settings() {
    static const json settings = FromFile();
    return settings;
}

const json* Find(std::string_view path) {
    const json* at = &Settings();
    while (!path.empty()) {
        const std::size_t end = path.find('/');
        // Only objects are searched. A path that goes on below a text or a list therefore counts
        // as missing.
        const auto found = at->is_object() ? at->find(std::string(path.substr(0, end))) : at->end();
        if (found == at->end()) return nullptr;
        at = &*found;
        // For "support/email", the first pass finds "support" and leaves "email". The second finds
        // no slash, so the rest becomes empty and the loop ends.
        path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
    }
    return at;
}

} // namespace

std::string Deployment::Text(std::string_view path) {
    const json* found = Find(path);
    return found != nullptr && found->is_string() ? found->get<std::string>() : std::string();
}

std::vector<std::string> Deployment::List(std::string_view path) {
    std::vector<std::string> texts;
    const json* found = Find(path);
    if (found != nullptr && found->is_array())
        for (const json& each : *found)
            if (each.is_string()) texts.push_back(each.get<std::string>());
    return texts;
}
