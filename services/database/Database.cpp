#include "services/database/Database.h"

#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

using nlohmann::json;

namespace services {
namespace {

class LocalDatabase final : public Database {
public:
    void Write(const std::string& path, const std::string& text, Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [this, path, text] {
            Tree()[Pointer(path)] = json::parse(text);
            return Save();
        });
    }
    void Read(const std::string& path, Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [this, path] {
            if (!Tree().contains(Pointer(path))) throw std::runtime_error("There is nothing at " + path);
            return Tree().at(Pointer(path)).dump();
        });
    }
    void Delete(const std::string& path, Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [this, path] {
            const json::json_pointer at = Pointer(path);
            if (Tree().contains(at)) Tree().at(at.parent_pointer()).erase(at.back());
            return Save();
        });
    }

private:
    static std::filesystem::path File() { return engine::Folders::Data() / "cloud" / "database.json"; }
    static json::json_pointer Pointer(const std::string& path) { return json::json_pointer("/" + path); }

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
