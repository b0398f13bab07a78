/*
 * Turns the registered save files into one scrambled JSON text, and reads such a text, or a
 * database export, into a SavedProgress. On the way out, each file becomes a Base64 string under
 * its tokenized path, so that the paths fit another device. On the way in, the path is expanded
 * for this device and decides whether the content is a typed file, a save file or something to
 * skip. Both loaders only build and check a result, and leave the player's progress alone. The
 * shared state is the set of registered paths, which has to be filled before an export.
 */
#include "game/persistence/transfer/SaveGrabber.h"

#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/utilities/StringUtils.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/saves/LocalBackend.h"
#include "game/persistence/transfer/RTDBUtils.h"
#include "game/persistence/transfer/SavedProgress.h"

namespace SaveGrabber {
namespace {

namespace fs = std::filesystem;
using engine::Folders;
using Json = nlohmann::ordered_json;

constexpr char scrambleValue = 0x5a;
constexpr const char* exportPrefix = "sessionInfo-";

// A set, so a path that is registered twice is exported once.
std::set<fs::path> savePaths;

/// Files come before their folders, because their paths contain the folders' paths.
std::vector<std::pair<std::string, std::string>> PathsAndTokens() {
    const auto of = [](FileType file) { return FileTypes::Path(file).string(); };
    return {{of(FileType::Save), "$smsv$"},
            {of(FileType::Inventory), "$smplrs$"},
            {of(FileType::Deals), "$smdeals$"},
            {of(FileType::Chests), "$smchsts$"},
            {of(FileType::Quests), "$smquests$"},
            {of(FileType::Sales), "$smsales$"},
            {of(FileType::EmoteDeals), "$smemotes$"},
            // The next four files are from other versions.
            {(Folders::Data() / "quillmoor.save").string(), "$smquillmoor$"},
            {(Folders::Data() / "nb_analytics.save").string(), "$smlytics$"},
            {(Folders::Data() / "events.save").string(), "$smevents$"},
            {"user_data.json", "$smusrdata$"},
            {FileTypes::FileName(FileType::History), "$smmtchhis$"},
            {Folders::Data().string(), "$pdata$"},
            {Folders::Temporary().string(), "$tdata$"}};
}

/// Throws if the record is damaged, because its secret can't be found then.
std::string WithoutSecret(const std::string& recordFile) {
    // The record is decrypted, stripped and encrypted again as the same file type, so the
    // importing side can read it like an untouched one.
    const FileCipher cipher(FileType::Save);
    Json record = Json::parse(cipher.DecryptJson(recordFile));
    record.erase("photonSecret");
    return cipher.Encrypt(record.dump());
}

void DeleteOldExports() {
    // A failure here is only logged, because a leftover file is no reason to refuse a new export.
    try {
        for (const fs::directory_entry& file : fs::directory_iterator(Folders::Temporary()))
            if (file.path().filename().string().starts_with(exportPrefix)) fs::remove(file);
    } catch (const std::exception& failure) {
        engine::Log::Error("Error deleting old save export: {}", failure.what());
    }
}

} // namespace

void RegisterSavePath(const fs::path& path) { savePaths.insert(path); }

std::string TokenizePath(const fs::path& path) {
    std::string text = path.string();
    for (const auto& [place, token] : PathsAndTokens()) text = engine::text::Replace(std::move(text), place, token);
    // Both kinds of slash become the same character, so the text doesn't depend on the platform
    // that wrote it.
    std::ranges::replace(text, '\\', ';');
    std::ranges::replace(text, '/', ';');
    return text;
}

fs::path UntokenizePath(std::string text) {
    // This comes before the tokens are expanded, so it can't touch the folder names that they
    // stand for.
    std::ranges::replace(text, ';', '/');
    for (const auto& [place, token] : PathsAndTokens()) text = engine::text::Replace(std::move(text), token, place);
    return text;
}

std::string Scramble(std::string_view bytes) {
    std::string scrambled(bytes);
    // XOR with the same value undoes itself, which is why one method works both ways: '{' (0x7b)
    // becomes '!' (0x21), and '!' becomes '{' again.
    for (char& byte : scrambled) byte ^= scrambleValue;
    return scrambled;
}

// ---------------------------------------------------------------- export

std::string GetSaveDataJson() {
    // Each file is handled on its own, so one that can't be read doesn't cost the others. A
    // missing file is skipped silently, while a failed one is named in the session info.
    Json files = Json::object();
    std::string leftOut;
    for (const fs::path& path : savePaths) {
        const engine::FileContent file = engine::ReadFile(path);
        if (file.status == engine::FileContent::Status::Missing) continue;
        try {
            if (!file) throw std::runtime_error(file.error);
            const bool isRecord = path == FileTypes::Path(FileType::Save);
            // Base64, because JSON strings must be valid UTF-8, which encrypted bytes usually
            // aren't. A record whose secret can't be removed throws here and is left out, never
            // exported as it is.
            files[TokenizePath(path)] = StringUtils::Base64(isRecord ? WithoutSecret(file.bytes) : file.bytes);
        } catch (const std::exception&) { // players with a damaged save need support the most
            leftOut += path.filename().string() + ' ';
        }
    }
    SessionInfo::Set("savesLeftOut", leftOut);
    return Scramble(Json{{"prefs", Json::object()}, {"filesData", files}}.dump());
}

Export GenerateTempExport() {
    constexpr std::int64_t spareBytes = 10;
    // Old exports go first, so that their space counts as free below. Then the waiting saves are
    // finished, because the export reads the files and not the memory.
    DeleteOldExports();
    PendingSaves::Finish();
    try {
        const std::string bytes = GetSaveDataJson();
        // With 1000 bytes to write, at least 1010 must be free. No path or message is returned in
        // this case.
        if (std::ssize(bytes) + spareBytes > engine::FreeSpace(Folders::Temporary())) return {SaveStatus::ERR_NO_SPACE};
        const double seconds = NbGameManager::GetUtcNow().SecondsSince(engine::DateTime::FromUnix(0));
        // The time is in whole milliseconds, so 12.345 seconds would give "sessionInfo-12345.dat".
        const fs::path path = Folders::Temporary() / fmt::format("{}{:.0f}.dat", exportPrefix, seconds * 1000);
        engine::WriteFile(path, bytes);
        return {SaveStatus::SUCCESS, path.string()};
    } catch (const std::exception& failure) {
        engine::Log::Error("Error writing save export: {}", failure.what());
        return {SaveStatus::ERR_OTHER, failure.what()};
    }
}

// ---------------------------------------------------------------- import

SavedProgress LoadSaveDataDat(std::string_view bytes) {
    SavedProgress progress;
    // Set even if no save file follows, so that adopting this progress empties the current save
    // files instead of keeping them.
    progress.saveFiles.emplace();
    const Json data = Json::parse(Scramble(bytes));
    for (const auto& [token, content] : data.at("filesData").items()) {
        const fs::path path = UntokenizePath(token);
        // Only files directly in the data folder pass: "$pdata$;abc" does, "$pdata$;replaced;abc"
        // throws.
        if (path.parent_path() != Folders::Data()) throw std::runtime_error("a file is outside the player's folder");
        const std::string name = path.filename().string(), file = Crypto::FromBase64(content.get<std::string>());
        const auto* type = std::ranges::find(SavedProgress::types, path, &FileTypes::Path);
        if (type == std::end(SavedProgress::types)) {
            // Files that are neither typed nor valid save files, such as "events.save" with its
            // dot, are skipped without an error.
            if (SavedProgress::IsSaveFileName(name)) (*progress.saveFiles)[name] = LocalBackend::Decode(file);
        } else if (std::string json = FileCipher(*type).DecryptJson(file); json != "null") {
            // The text "null" stands for a file without content. It is left out, because Check
            // accepts only objects.
            progress.files[*type] = std::move(json);
        }
    }
    progress.Check();
    return progress;
}

SavedProgress LoadSaveDataFromRTDBExport(const std::string& json) {
    SavedProgress progress;
    progress.saveFiles.emplace();
    const Json nodes = RTDBUtils::JsonToRawDictionary(json);
    for (const auto& [name, node] : nodes.items()) {
        // Single values and the two nodes about the export itself aren't progress.
        if (!node.is_object() || name == "Metadata" || name == "meta") continue;
        const auto* type =
            std::ranges::find(SavedProgress::types, name, [](FileType each) { return engine::NameOf(each); });
        (type != std::end(SavedProgress::types) ? progress.files[*type] : (*progress.saveFiles)[name]) =
            RTDBUtils::DictionaryToJson(node);
    }
    progress.Check();
    return progress;
}

} // namespace SaveGrabber
