/*
 * Implements the helpers that the topics share, all working on the `UserData` they were
 * constructed with. `Save` and `SaveLocally` differ only in the flag they pass to `SaveUserData`.
 */
#include "game/persistence/record/RecordTopic.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"

// Gives changeable access even from const methods, because `user` is a reference.
UserDataInfo& RecordTopic::Info() const { return user.userDataInfo; }
void RecordTopic::Save() const { user.SaveUserData(true); }
void RecordTopic::SaveLocally() const { user.SaveUserData(false); }
std::int64_t RecordTopic::Now() { return NbGameManager::GetUtcNowTicks(); }
bool RecordTopic::Contains(const std::vector<int>& ids, int id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}
