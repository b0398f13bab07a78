#pragma once

#include "engine/core/Event.h"
#include "game/persistence/files/FileType.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

/// All that a player has, at one moment, as JSON. It only ever moves as a whole: goods lie in other files than the
/// claims that paid for them. The history of matches and "meta" are the device's own.
struct SavedProgress {
    static constexpr FileType types[] = {FileType::Save,   FileType::Inventory, FileType::Chests,    FileType::Deals,
                                         FileType::Quests, FileType::Sales,     FileType::EmoteDeals};

    std::map<FileType, std::string> files;
    /// By name. None: they aren't part of it, and stay as they are.
    std::optional<std::map<std::string, std::string>> saveFiles;

    /// No commit is on its way or waiting, so `Take` answers what the last one has stored.
    static bool IsStored();
    /// Throws when the disk withholds a file.
    static SavedProgress Take();

    /// For what comes from outside. Throws unless the game can read every part.
    void Check() const;
    /// Whether a name from outside can be that of a save file here.
    static bool IsSaveFileName(const std::string& name);
    /// Differs after anything that the player has done, but not because the game was started again.
    std::string Fingerprint() const;

    /// Becomes the player's in this frame, and so in one commit; what it lacks starts empty. What he had is kept in a
    /// folder below `ReplacedFolder`. When it can't be, or the check fails, this throws and nothing has changed.
    void Adopt() const;
    /// Whether another copy may be about to become the player's. What comes from outside and comes only once, such as a
    /// gift, waits for that.
    static bool MayBeReplaced() { return mayBeReplaced && mayBeReplaced(); }
    inline static std::function<bool()> mayBeReplaced; ///< The answer of whoever brings such copies.
    /// The player hasn't said yet which copy is his, and what he wants of the cloud waits for that.
    static bool IsChoicePending() { return isChoicePending && isChoicePending(); }
    inline static std::function<bool()> isChoicePending;
    inline static engine::Event<> onChoiceRequested; ///< Ask him again.
    /// He begins as a new player, and nothing is kept.
    static void Erase();
    static std::filesystem::path ReplacedFolder();

    /// The owner of a file enrols beside its other code:
    ///
    ///     const SavedProgress::Owner chestFile{FileType::Chests, &engine::FromJson<ChestSlotInfos>, &ReloadChests};
    struct Owner {
        /// `read` throws at a text that isn't such a file, and changes nothing.
        template <class T> Owner(FileType file, T (*read)(std::string_view), void (*reload)()) {
            Register(file, read, reload);
        }

    private:
        static void Register(FileType file, std::function<void(std::string_view)> read, void (*reload)());
    };
    /// All files have new texts: the record reads its own, then each owner, and then `OnReplaced` is raised.
    static void ReloadOwners();
    /// Another player may be playing now, with another id. For whoever remembers anything of the one before.
    inline static engine::Event<> OnReplaced;

private:
    void Install() const;
};
