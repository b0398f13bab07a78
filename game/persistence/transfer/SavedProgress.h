#pragma once

#include "engine/core/Event.h"
#include "game/persistence/files/FileType.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

/// Everything that a player has at one moment, as JSON. Move it as a whole, because goods can be in other files than
/// the claims that they were given for. The match history and "meta" stay with the device.
struct SavedProgress {
    static constexpr FileType types[] = {FileType::Save,   FileType::Inventory, FileType::Chests,    FileType::Deals,
                                         FileType::Quests, FileType::Sales,     FileType::EmoteDeals};

    std::map<FileType, std::string> files;
    /// The texts of the save files, by name. If unset, the save files aren't included, and stay as they are.
    std::optional<std::map<std::string, std::string>> saveFiles;

    /// Returns whether no commit is running or waiting, so that `Take` returns what the last one has stored.
    static bool IsStored();
    /// Returns the player's current progress. Throws if a file can't be read from the disk.
    static SavedProgress Take();

    /// Throws unless the game can read every part.
    void Check() const;
    /// Returns whether a name from outside can be the name of a save file here.
    static bool IsSaveFileName(const std::string& name);
    /// Returns a value for detecting progress. Ignores what changes when the game is only restarted.
    std::string Fingerprint() const;

    /// Makes this the player's progress, in this frame and so in one commit. Missing `files` start empty. The old
    /// progress is kept in a folder below `ReplacedFolder`. If that or the check fails, throws and changes nothing.
    void Adopt() const;
    /// Returns whether another copy may soon replace the player's progress. Gifts that are sent only once have to wait
    /// until this is settled.
    static bool MayBeReplaced() { return mayBeReplaced && mayBeReplaced(); }
    inline static std::function<bool()> mayBeReplaced; ///< Set by the code that provides such copies.
    /// Returns whether the player still has to choose which progress to keep.
    static bool IsChoicePending() { return isChoicePending && isChoicePending(); }
    inline static std::function<bool()> isChoicePending;
    inline static engine::Event<> onChoiceRequested; ///< Raised to ask the player again.
    /// Replaces the player with a new one, and deletes the old progress and its copies.
    static void Erase();
    static std::filesystem::path ReplacedFolder();

    /// Registers the owner of a file:
    ///
    ///     const SavedProgress::Owner chestFile{FileType::Chests, &engine::FromJson<ChestSlotInfos>,
    ///                                             &ReloadChestSlots};
    struct Owner {
        /// `read` throws if the file's text is invalid, and changes nothing.
        template <class T> Owner(FileType file, T (*read)(std::string_view), void (*reload)()) {
            Register(file, read, reload);
        }

    private:
        static void Register(FileType file, std::function<void(std::string_view)> read, void (*reload)());
    };
    /// Call this when all files have new texts. Reloads the record, then each owner, and then raises `OnReplaced`.
    static void ReloadOwners();
    /// Raised when another player, with another id, may be playing now. Subscribe to forget the previous one.
    inline static engine::Event<> OnReplaced;

private:
    void Install() const;
};
