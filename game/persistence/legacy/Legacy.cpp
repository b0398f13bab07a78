/*
 * Turns the player's files of two older formats into today's JSON. The early files have their own
 * names and aren't encrypted: the record is an object stream, the others are JSON. The later ones
 * have the current names and contain an encrypted object stream. `JsonOfStream` serves both
 * formats, and `MigrateEarly2021` replaces an early file with a current one.
 */
#include "game/persistence/legacy/Legacy.h"

#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/files/Journal.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/legacy/ObjectStream.h"
#include "game/persistence/record/UserDataInfo.h"

// `History` has no early file and gets an empty path, which callers that go through all types must
// check.
std::filesystem::path Legacy::GetEarly2021FilePath(FileType file) {
    static const std::map<FileType, const char*> names = {{FileType::Save, "gamedata.save"},
                                                          {FileType::Inventory, "players.json"},
                                                          {FileType::Chests, "user_chests.json"},
                                                          {FileType::Deals, "user_deals.json"},
                                                          {FileType::Quests, "user_quests.json"},
                                                          {FileType::Sales, "user_sales.json"},
                                                          {FileType::EmoteDeals, "user_emotedeals.json"}};
    const auto name = names.find(file);
    return name == names.end() ? std::filesystem::path() : engine::Folders::Data() / name->second;
}

void Legacy::MigrateEarly2021(FileType file) {
    const std::filesystem::path early = GetEarly2021FilePath(file), current = FileTypes::Path(file);
    std::error_code unknown;
    // A previous copy or a journal entry also counts, because the older data would otherwise take
    // the place of newer progress.
    const bool hasCurrent = exists(current, unknown) || exists(engine::PreviousPath(current), unknown) ||
                            Journal::Unwritten(current).has_value();
    if (early.empty() || hasCurrent || !exists(early, unknown)) return;

    const std::string name = early.filename().string();
    engine::Log::Warning("Loading then deleting early 2021 file {}", name);
    const engine::FileContent content = engine::ReadFile(early);
    // Throwing leaves the early file in place, so that a later load can try again.
    if (!content) throw std::runtime_error("the disk can't read " + name);
    std::string json;
    try {
        json = file == FileType::Save ? JsonOfStream(file, content.bytes)
                                      : nlohmann::ordered_json::parse(content.bytes).dump();
    } catch (const std::exception& failure) {
        engine::Log::Warning("Load Failed : {}", failure.what());
        return SaveProblems::Report(SaveProblem::Kind::Lost, name);
    }
    // The early file is removed only after the new one is stored, as `Store` throws on failure.
    // After a crash between both steps, the next start finds the current file and ignores the
    // early one.
    Journal::Store({{current, FileCipher(file).Encrypt(json)}});
    engine::RemoveFile(early);
}

// JSON can't start with a zero byte, so the first byte tells the formats apart.
bool Legacy::IsObjectStream(std::string_view decrypted) { return decrypted.starts_with('\0'); }

std::string Legacy::JsonOfStream(FileType file, std::string_view stream) {
    const ObjectStream::Root root = ObjectStream::Read(stream);
    // For the other files, the stream's root is a string that already contains the JSON.
    if (file != FileType::Save) return root.value.get<std::string>();
    if (!root.className.ends_with("UserDataInfo")) throw std::runtime_error("this isn't a player's record");
    const auto drop = [](const std::string& path, const char*) {
        engine::Log::Warning("{} of the older record no longer exists and is left out.", path);
    };
    // Passing through the current type gives the record today's layout.
    return engine::ToJson(engine::FromJsonLeniently<UserDataInfo>(root.value.dump(), drop));
}

// Wraps the JSON in a stream before encrypting it, which `FileCipher::DecryptJson` undoes when
// loading.
void Legacy::SaveEncryptedMarch2022(FileType file, const std::string& json) {
    if (file == FileType::Save) throw std::invalid_argument("the record wasn't stored as text then");
    Journal::Store({{FileTypes::Path(file), FileCipher(file).Encrypt(ObjectStream::Write(json))}});
}

// Prefers the early file. A current record that is already JSON isn't a stream, and gives nothing.
std::optional<std::string> Legacy::LoadObject() {
    const engine::FileContent early = engine::ReadFile(GetEarly2021FilePath(FileType::Save));
    if (early) return JsonOfStream(FileType::Save, early.bytes);
    const engine::FileContent later = engine::ReadFile(FileTypes::Path(FileType::Save));
    const std::string stream = later ? FileCipher(FileType::Save).Decrypt(later.bytes) : std::string();
    return IsObjectStream(stream) ? std::optional(JsonOfStream(FileType::Save, stream)) : std::nullopt;
}

void Legacy::DeleteEarlyFiles() {
    for (const FileType file : FileTypes::all)
        if (const auto early = GetEarly2021FilePath(file); !early.empty()) engine::RemoveFile(early);
    engine::RemoveFile(engine::Folders::Data() / "GameState.data");
}
