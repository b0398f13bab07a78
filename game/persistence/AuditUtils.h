#pragma once

#include <string>

enum class InvOp {
    Delete, Reload, AddCard, RemCard, UnlockCard, UpgradeCard, AddTutorialCards, BatchUpgradeCards, LoadFromLocal,
    LoadFromCloud, BulkCardGrant
};

namespace AuditUtils {
inline bool expectingMultiCardChange = false;
inline void TrackInvOp(InvOp, const std::string& = {}) {}
inline bool CheckInventoryIntegrity(bool) { return true; }
inline void UpdateInvIntegrityParams() {}
inline void GenerateInventoryReport() {}
}
