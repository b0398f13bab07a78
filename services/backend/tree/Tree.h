#pragma once

#include "services/backend/Caller.h"
#include "services/backend/protocol/Messages.h"
#include "services/backend/tree/Paths.h"

/// The JSON tree and the files as callers see them. A path inside a row names a member of it. A path above rows names
/// an object that contains them all.
namespace services::backend::Tree {

// These throw `RefusedRequest` if the rules forbid the request.
Reply Serve(Context& context, const Read& request);
Reply Serve(Context& context, const ReadLast& request);
Reply Serve(Context& context, const Write& request);

void AddLocks(const Read& request, std::vector<std::string>& locks);
void AddLocks(const Write& request, std::vector<std::string>& locks);

/// Returns the row that contains this path, or the path itself if it is above rows.
std::string RowOf(const Keys& keys);
/// Returns the value without checking permissions.
Found ValueAt(Store& store, const Keys& keys);

} // namespace services::backend::Tree
