#include "services/storage/FileStorage.h"

#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace services {
namespace {

namespace fs = std::filesystem;

class LocalFileStorage final : public FileStorage {
public:
    void Upload(const std::string& path, const std::string& bytes, const Facts& facts,
                Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [path, bytes, facts] {
            engine::WriteFile(Place("files", path), bytes);
            engine::WriteFile(Place("facts", path), nlohmann::json(facts).dump());
            return Nothing();
        });
    }
    void Download(const std::string& path, std::size_t mostBytes, Callback<std::optional<std::string>> done) override {
        Reply<std::optional<std::string>>(std::move(done), [path, mostBytes]() -> std::optional<std::string> {
            if (!fs::exists(Place("files", path))) return std::nullopt;
            if (fs::file_size(Place("files", path)) > mostBytes) throw std::runtime_error(path + " is too large");
            return Read("files", path);
        });
    }
    void GetFacts(const std::string& path, Callback<Facts> done) override {
        Reply<Facts>(std::move(done), [path] { return nlohmann::json::parse(Read("facts", path)).get<Facts>(); });
    }
    void Delete(const std::string& path, Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [path] {
            for (const char* kind : {"files", "facts"}) fs::remove(Place(kind, path));
            return Nothing();
        });
    }

private:
    static fs::path Place(const char* kind, const std::string& path) {
        const fs::path relative = fs::path(path).lexically_normal();
        if (relative.empty() || relative.is_absolute() || *relative.begin() == "..")
            throw std::runtime_error("No path for a file: " + path);
        return engine::Folders::Data() / "cloud" / kind / relative;
    }
    static std::string Read(const char* kind, const std::string& path) {
        engine::FileContent file = engine::ReadFile(Place(kind, path));
        if (!file) throw std::runtime_error("There is no file " + path);
        return std::move(file.bytes);
    }
};

} // namespace

FileStorage& FileStorage::Instance() {
    static LocalFileStorage storage;
    return storage;
}

} // namespace services
