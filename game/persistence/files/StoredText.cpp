/*
 * Reads a text from the best source that can be decoded: the journal's newer content or else the
 * file, and then the previous copy. A copy that has to step in is also written back as the file.
 * If neither works, the outcome depends on the reason: after a read error both files stay in
 * place, but damaged ones are moved aside and the text counts as missing.
 */
#include "game/persistence/files/StoredText.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "game/persistence/files/Journal.h"
#include "game/persistence/files/SaveProblems.h"

#include <optional>

using engine::FileContent;
namespace fs = std::filesystem;

namespace {

// Returns nothing both for content that couldn't be read and for content that `decode` rejects.
// The caller tells them apart by the status.
std::optional<std::string> TryDecode(const fs::path& path, const FileContent& content,
                                     const StoredText::Decode& decode) {
    if (!content) return std::nullopt;
    try {
        return decode(content.bytes);
    } catch (const std::exception& failure) {
        engine::Log::Warning("{} can't be decoded: {}", path.filename().string(), failure.what());
        return std::nullopt;
    }
}

/// Replaces the file with its previous copy. The next write then keeps an intact file as the new copy.
void Restore(const fs::path& path, const std::string& bytes) {
    try {
        engine::WriteFile(path, bytes);
    } catch (const std::exception& failure) { // not fatal, since the text is in memory
        engine::Log::Warning("{} can't be restored: {}", path.filename().string(), failure.what());
    }
}

} // namespace

StoredText StoredText::Read(const fs::path& path, const Decode& decode, Contents contents) {
    using enum FileContent::Status;
    const std::string name = path.filename().string();
    const auto tell = [&](SaveProblem::Kind kind) {
        if (contents == Contents::Progress) SaveProblems::Report(kind, name);
    };
    const auto unwritten = Journal::Unwritten(path);
    const FileContent content = unwritten ? FileContent{FileContent::Status::Read, *unwritten} : engine::ReadFile(path);
    if (auto text = TryDecode(path, content, decode)) return {Status::Read, std::move(*text)};

    const fs::path previousPath = engine::PreviousPath(path);
    const FileContent previous = engine::ReadFile(previousPath);
    // Nothing was ever stored or everything was deleted, so there is no loss to report.
    if (content.status == Missing && previous.status == Missing) return {};

    if (content.status == Unreadable) engine::Log::Warning("{} can't be read: {}", name, content.error);
    if (auto text = TryDecode(previousPath, previous, decode)) {
        // Even if the file can't be renamed, the copy is used.
        if (content.status != Missing) engine::MoveAside(path);
        // Must follow the move, which would otherwise take the restored file instead of the
        // damaged one.
        Restore(path, previous.bytes);
        tell(SaveProblem::Kind::Restored);
        return {Status::Read, std::move(*text)};
    }

    // One read error is enough. If the file is damaged and its copy unreadable, the copy may still
    // be read in a later run.
    if (content.status == Unreadable || previous.status == Unreadable) {
        tell(SaveProblem::Kind::Unreadable);
        return {Status::Unreadable, {}};
    }
    for (const fs::path& damaged : {path, previousPath})
        if (const fs::path aside = engine::MoveAside(damaged); !aside.empty())
            engine::Log::Error("{} is damaged. Its content is kept as {}.", damaged.filename().string(),
                               aside.filename().string());
    tell(SaveProblem::Kind::Lost);
    return {};
}
