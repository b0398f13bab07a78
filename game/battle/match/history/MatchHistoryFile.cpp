#include "game/battle/match/history/MatchHistoryFile.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/persistence/files/FileType.h"

#include <cstring>
#include <fstream>

namespace {

constexpr char separator = '~';
constexpr std::uintmax_t bytesPerRecord = 4096; ///< Four times what one takes.

/// 0 when there is no file.
std::uintmax_t SizeOf(const std::filesystem::path& path) {
    std::error_code failed;
    const std::uintmax_t size = std::filesystem::file_size(path, failed);
    return failed ? 0 : size;
}

std::string ReadTail(const std::filesystem::path& path, std::uintmax_t bytes) {
    const std::uintmax_t size = SizeOf(path);
    std::string tail(std::min(size, bytes), separator);
    std::ifstream file(path, std::ios::binary);
    file.seekg(static_cast<std::streamoff>(size - tail.size())).read(tail.data(), std::ssize(tail));
    return tail;
}

} // namespace

bool MatchHistoryFile::AppendMatchHistory(const MatchData& record) {
    const std::filesystem::path path = FileTypes::Path(FileType::History);
    const std::uintmax_t oldSize = SizeOf(path);

    std::string text;
    if (oldSize > 0 && ReadTail(path, 1).back() != separator) text += separator; // the last run ended in mid-write
    for (const char letter : engine::ToJson(record)) {
        if (letter == separator) text += "\\u007e"; // in somebody's name
        else text += letter;
    }
    text += separator;

    std::ofstream file(path, std::ios::binary | std::ios::app);
    file << text;
    file.close();
    if (file) return true;

    engine::Log::Warning("Error writing to match history file: {}", std::strerror(errno));
    std::error_code ignored;
    if (SizeOf(path) > oldSize) std::filesystem::resize_file(path, oldSize, ignored);
    return false;
}

std::vector<MatchData> MatchHistoryFile::ReadNewest(std::size_t atMost) {
    const std::string tail = ReadTail(FileTypes::Path(FileType::History), atMost * bytesPerRecord);
    std::vector<MatchData> records;
    for (std::string_view rest = tail; !rest.empty() && records.size() < atMost;) {
        const std::size_t cut = rest.rfind(separator);
        const std::string_view piece = cut == rest.npos ? rest : rest.substr(cut + 1);
        rest = rest.substr(0, cut == rest.npos ? 0 : cut);
        try {
            if (!piece.empty()) records.push_back(engine::FromJson<MatchData>(piece));
        } catch (const std::exception& failure) {
            engine::Log::Warning("A match of the history can't be read: {}", failure.what());
        }
    }
    return records;
}
