#pragma once

#include "services/backend/Caller.h"
#include "services/backend/protocol/Messages.h"
#include "services/backend/tree/Paths.h"

/// The JSON tree and the files as callers see them. A path inside a row names that member of it; one above rows names
/// an object of them all.
namespace services::backend::Tree {

// These throw a `RefusedRequest` for what the rules don't allow.
Reply Serve(Context& context, const Read& request);
Reply Serve(Context& context, const ReadLast& request);
Reply Serve(Context& context, const Write& request);

void AddLocks(const Read& request, std::vector<std::string>& locks);
void AddLocks(const Write& request, std::vector<std::string>& locks);

/// The row that holds this path; the path itself where it lies above rows.
std::string RowOf(const Keys& keys);
/// Whoever asks.
Found ValueAt(Store& store, const Keys& keys);

} // namespace services::backend::Tree
