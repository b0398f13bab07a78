#pragma once

#include <string>
#include <vector>

/// Operations on the card collection. When a save is refused, the report lists the latest ones.
enum class InvOp {
    Delete,
    Reload,
    AddCard,
    RemCard,
    UnlockCard,
    UpgradeCard,
    AddTutorialCards,
    BatchUpgradeCards,
    LoadFromLocal,
    LoadFromCloud,
    BulkCardGrant,
};

/// The part of a card's progress that is checked before the collection is saved.
struct AuditedCard {
    int copies = 0;
    int level = 0;
    bool unlocked = false;
};

/// Keeps a card collection that has lost progress from being saved.
///
/// The player's record contains the state of the collection when it was last saved or read. Before the next save,
/// `CheckInventoryIntegrity` compares the collection with that state. Afterwards, `UpdateInvIntegrityParams` puts the
/// new state into the record, which is saved together with the collection. Lists of cards are indexed by the card's id.
class AuditUtils {
public:
    static void TrackInvOp(InvOp operation, const std::string& extraInfo = {});

    /// Returns false if the collection has lost progress, and so must not be saved, unless `isAccountDeletion` is set.
    static bool CheckInventoryIntegrity(const std::vector<AuditedCard>& cards, bool isAccountDeletion = false);
    static void UpdateInvIntegrityParams(const std::vector<AuditedCard>& cards);
    /// Returns the state of the collection in the player's record, or an empty list if there is no record.
    static std::vector<AuditedCard> Remembered();

    /// Returns why the last check failed, and what was done to the collection before. Also stores this report for the
    /// player's mail to support.
    static std::string GenerateInventoryReport();

    /// Set this before several cards lose copies at once. The next check then doesn't compare copies.
    static inline bool expectingMultiCardChange = false;
};
