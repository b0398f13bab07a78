#include "services/database/Database.h"

#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <span>
#include <stdexcept>

using nlohmann::json;

namespace services {
namespace {

class LocalDatabase final : public Database {
public:
    void Write(const std::string& path, const std::string& text, Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [this, path, text] { return Put(path, text); });
    }
    void Read(const std::string& path, Callback<Stored> done) override {
        Reply<Stored>(std::move(done), [this, path] { return Get(path); });
    }
    void Transact(const std::string& path, std::function<Stored(const Stored&)> change, Callback<bool> done) override {
        Reply<bool>(std::move(done), [this, path, change] {
            const Stored changed = change(Get(path));
            if (changed) Put(path, *changed);
            return changed.has_value();
        });
    }
    void Delete(const std::string& path, Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [this, path] {
            const std::vector<std::string> keys = KeysOf(path);
            if (!keys.empty() && Find(keys) != nullptr)
                Find(std::span(keys).first(keys.size() - 1))->erase(keys.back());
            return Save();
        });
    }

private:
    static std::filesystem::path File() { return engine::Folders::Data() / "cloud" / "database.json"; }

    /// Empty ones don't count.
    static std::vector<std::string> KeysOf(const std::string& path) {
        std::vector<std::string> keys;
        for (const std::string_view key : engine::text::Split(path, '/'))
            if (!key.empty()) keys.emplace_back(key);
        return keys;
    }
    json* Find(std::span<const std::string> keys) {
        json* node = &Tree();
        for (const std::string& key : keys) {
            if (!node->contains(key)) return nullptr;
            node = &node->at(key);
        }
        return node;
    }
    Stored Get(const std::string& path) {
        const json* node = Find(KeysOf(path));
        return node != nullptr ? Stored(node->dump()) : std::nullopt;
    }
    Nothing Put(const std::string& path, const std::string& text) {
        json value = json::parse(text);
        json* node = &Tree();
        for (const std::string& key : KeysOf(path)) {
            if (!node->is_object()) *node = json::object();
            node = &(*node)[key];
        }
        *node = std::move(value);
        return Save();
    }

    json& Tree() {
        if (tree.is_null()) {
            const engine::FileContent file = engine::ReadFile(File());
            if (file.status == engine::FileContent::Status::Unreadable) throw std::runtime_error(file.error);
            tree = file ? json::parse(file.bytes) : json::object();
        }
        return tree;
    }
    Nothing Save() {
        engine::WriteFile(File(), tree.dump());
        return {};
    }

    json tree;
};

} // namespace

Database& Database::Instance() {
    static LocalDatabase database;
    return database;
}

} // namespace services
