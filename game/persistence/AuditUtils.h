#pragma once

#include <string>
#include <vector>

/// What happens to the card collection, for the report of a refused save.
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

/// A card of the collection as it is about to be saved.
struct AuditedCard {
    int copies = 0;
    int level = 0;
    bool unlocked = false;
};

/// Refuses to save a collection that went backwards.
///
/// The record remembers what the collection looked like when it was last saved or read. Before the next save the two
/// are compared; afterwards `UpdateInvIntegrityParams` remembers the new state, which is saved with the record. In both
/// lists a card's place is its id.
class AuditUtils {
public:
    static void TrackInvOp(InvOp operation, const std::string& extraInfo = {});

    /// False when the collection must not be saved. An account that is being deleted may lose everything.
    static bool CheckInventoryIntegrity(const std::vector<AuditedCard>& cards, bool isAccountDeletion = false);
    static void UpdateInvIntegrityParams(const std::vector<AuditedCard>& cards);
    /// What the record remembers; nothing without one.
    static std::vector<AuditedCard> Remembered();

    /// Why the last check failed and what was done to the collection before. Kept for the player's letter to support.
    static std::string GenerateInventoryReport();

    /// Set before several cards lose copies at once: the next check doesn't compare copies.
    static inline bool expectingMultiCardChange = false;
};
