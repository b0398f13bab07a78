/*
 * Serves reads, rankings and writes on a tree of JSON rows and on files. A path is cut at the
 * depth of its rule: fewer keys name a range of rows, more keys a member inside one row. Reads
 * fetch and check place by place. Writes test their conditions against the store, then gather all
 * changes in a draft, which `Rules::CheckWrite` judges before `Apply` stores it, so a refusal on
 * the way leaves the stored rows as they were. The store's work counter limits both, and
 * `AddLocks` names the locks that a request needs.
 */
#include "services/backend/tree/Tree.h"

#include "services/backend/RateLimiter.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Recordings.h"
#include "services/backend/tree/Rules.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace services::backend {
namespace {

constexpr std::size_t maxPlaces = 256; ///< Per request.
// The number of recently addressed players that a caller keeps.
constexpr std::size_t maxPermits = 32;
constexpr std::size_t roomForTheEnvelope = 64 << 10;
constexpr double maxWorkPerRequest = 400'000;
constexpr std::size_t costOfSortingFacts = 10; ///< Relative to reading as many bytes.

/// Returns a JSON object that contains these rows. Their paths all begin with the same `skipped` bytes.
std::string Nested(std::span<const PathAndRow> rows, std::size_t skipped) {
    // Relies on rows with the same next key being neighbours. With 2 skipped bytes, `a/b/x`,
    // `a/b/y` and `a/c` become a member `b`, filled by a nested call with 4 skipped bytes, and
    // then a member `c`.
    std::string text = "{";
    while (!rows.empty()) {
        const std::string& path = rows.front().path;
        const std::size_t slash = path.find('/', skipped);
        // Without another slash, `slash - skipped` is still huge, and `substr` takes the rest of
        // the path.
        text.append(text.size() > 1 ? "," : "").append(json::Quoted(path.substr(skipped, slash - skipped))) += ':';
        std::size_t count = 1;
        if (slash == path.npos) {
            text += rows.front().row.value;
        } else {
            const std::string_view start = std::string_view(path).substr(0, slash + 1);
            while (count < rows.size() && rows[count].path.starts_with(start)) ++count;
            text += Nested(rows.first(count), slash + 1);
        }
        rows = rows.subspan(count);
    }
    return text += '}';
}

Found ReadPlace(Context& context, const Place& place) {
    if (place.kind == Place::Kind::Node) {
        const Keys keys = KeysOfNode(place.path);
        Rules::CheckRead(context, keys);
        // Some nodes are answered with a count from `Recordings` instead of their rows, so this
        // comes before the lookup.
        if (const auto count = Recordings::CountAt(context, keys))
            return {.exists = true, .value = std::to_string(*count)};
        return Tree::ValueAt(context.store, keys);
    }
    Require(place.kind == Place::Kind::File || place.kind == Place::Kind::FileFacts, "Unknown kind of place");
    const Keys keys = KeysOfFile(place.path);
    Rules::CheckFileRead(context.caller, keys);
    auto file = context.store.GetFile(PathOf(keys),
                                      place.kind == Place::Kind::File ? Store::Bytes::With : Store::Bytes::Without);
    if (!file) return {};
    return {.exists = true,
            .value = std::move(file->bytes),
            .facts = std::move(file->facts),
            .size = static_cast<int>(file->size),
            .createdMs = static_cast<double>(file->createdMs),
            .updatedMs = static_cast<double>(file->updatedMs)};
}

// Reads through `ReadPlace`, so a condition can't be used to guess the content of a place that the
// caller may not read. If both sides agree that nothing is there, the text doesn't matter.
void CheckCondition(Context& context, const Condition& condition) {
    const Found found = ReadPlace(context, condition.place);
    const std::string& text = condition.place.kind == Place::Kind::FileFacts ? found.facts : found.value;
    Require(found.exists == condition.exists && (!found.exists || text == condition.text),
            "Somebody else has changed this in the meantime", Failure::Conflict);
}

/// Stops a request that takes too long. Everybody waits while it is served, so charging for it afterwards isn't enough.
void StayModest(const Proposal& proposal) {
    Require(proposal.context.store.Work() - proposal.workBefore <= maxWorkPerRequest, "The request takes too long");
}

void SetNode(Proposal& proposal, const Keys& keys, json::Text value);

/// Replaces all rows below a path.
void SetRange(Proposal& proposal, const Keys& keys, json::Text value) {
    Rules::CheckRead(proposal.context, keys); // or the reply would reveal what is there
    // Removal comes first, so rows that the new value doesn't mention disappear. `SetNode` then
    // fills in the others.
    for (const std::string& row : proposal.draft.Below(PathOf(keys))) proposal.draft.RemoveRow(row);
    if (!value) return;
    const std::vector<json::Member> members = json::Members(*value);
    Require(json::IsObject(*value) && members.size() <= maxPlaces,
            "Only an object with a few records can be stored here");
    for (const json::Member& member : members) {
        const Keys inner = KeysOfNode(PathOf(keys) + '/' + member.name);
        // A name that adds no key would aim at this same range again and remove what earlier
        // members have set.
        Require(inner.size() > keys.size(), "A record needs a name");
        SetNode(proposal, inner, member.value);
        StayModest(proposal);
    }
}

void SetNode(Proposal& proposal, const Keys& keys, json::Text value) {
    // JSON null means removal, just like a missing value.
    if (value == "null") value.reset();
    const std::size_t depth = Rules::For(keys).Depth();
    if (keys.size() < depth) return SetRange(proposal, keys, value);

    const auto inside = std::span<const std::string>(keys).subspan(depth);
    // Changing a member reveals something about the rest of the row, if only its size.
    if (!inside.empty()) Rules::CheckRead(proposal.context, keys);
    // With a depth of 3 and 5 keys, the first 3 name the row and the other 2 the member inside it.
    Draft::Entry<Row>& entry = proposal.draft.RowAt(PathOf(std::span(keys).first(depth)));
    const json::Text old = entry.after ? json::Text(entry.after->value) : std::nullopt;
    // Charges for the old text once per level: 1000 bytes and 2 levels cost 2000.
    proposal.context.store.AddWorkOn(old.value_or("").size() * inside.size());
    std::optional<std::string> text = json::With(old, inside, value);
    entry.isChanged = true;
    if (!text) return entry.after.reset();
    // A row that this request has removed, as `SetRange` does, comes back with its earlier fields,
    // such as the owner, and only gets a new value. `old` was taken before this, so members of the
    // removed value don't return.
    if (!entry.after) entry.after = entry.before.value_or(Row());
    entry.after->value = std::move(*text);
}

/// Returns the facts sorted by name, so that the same facts are always the same text.
std::string MergedFacts(std::string_view old, std::string_view added) {
    added = json::Checked(added.empty() ? "{}" : added, 1);
    Require(json::IsObject(added) && added.size() <= Rules::largestRow, "Facts must be a small object of strings");
    std::map<std::string, std::string> facts;
    for (const std::string_view text : {old, added})
        for (const json::Member& member : json::Members(text)) {
            const auto fact = json::AsString(member.value);
            Require(fact.has_value(), "Facts must be a small object of strings");
            // The added facts come second, so they win: `{"b":"1"}` with `{"a":"2","b":"3"}` added
            // gives `{"a":"2","b":"3"}`. `CheckCondition` compares facts as text, so it depends on
            // the fixed order.
            facts[member.name] = json::Quoted(*fact);
        }
    std::vector<json::Member> members;
    for (const auto& [name, fact] : facts) members.push_back({name, fact});
    std::string merged = json::Object(members);
    // Also limit the merged facts, or they would grow with each change.
    Require(merged.size() <= Rules::largestRow, "Facts must be a small object of strings");
    return merged;
}

void ChangeFile(Proposal& proposal, const Change& change) {
    const Keys keys = KeysOfFile(change.path);
    Rules::CheckFileRead(proposal.context.caller, keys);
    Draft::FileEntry& entry = proposal.draft.FileAt(PathOf(keys));
    entry.isChanged = true;
    // Includes the facts that are already there, because `AddFacts` reads and sorts them again
    // with the new ones.
    const std::size_t facts = change.facts.size() + (entry.after ? entry.after->facts.size() : 0);
    proposal.context.store.AddWorkOn(facts * costOfSortingFacts);
    if (change.kind == Change::Kind::PutFile) {
        const std::int64_t now = proposal.context.nowMs;
        // Replaces the whole entry: the facts of an earlier file are dropped, and both times start
        // at now.
        entry.after = File{change.value, MergedFacts("", change.facts), std::ssize(change.value), now, now};
        entry.hasNewBytes = true;
    } else if (change.kind == Change::Kind::AddFacts) {
        // Looks at the draft, so a file put earlier in the same request counts as existing, and
        // one removed earlier doesn't.
        Require(entry.after.has_value(), "The file doesn't exist", Failure::Missing);
        entry.after->facts = MergedFacts(entry.after->facts, change.facts);
    } else {
        Require(change.kind == Change::Kind::RemoveFile, "Unknown kind of change");
        entry.after.reset();
    }
}

void Propose(Proposal& proposal, const Change& change) {
    if (change.kind != Change::Kind::SetNode) return ChangeFile(proposal, change);
    const Keys keys = KeysOfNode(change.path);
    const Rule& rule = Rules::For(keys);
    // The number of keys that reach into the row. `std::min` makes it 0 for a range, where the
    // subtraction would otherwise wrap around.
    const std::size_t inside = keys.size() - std::min(keys.size(), rule.Depth());
    const bool isRange = keys.size() < rule.Depth();
    // Check the size before the value is parsed.
    Require(isRange || change.value.size() <= Rules::LargestRowOf(rule), "Too large to store");
    proposal.context.store.AddWorkOn(change.value.size() * (isRange ? 2 : 1)); // a range is also split into rows
    // The value ends up `inside` levels down in its row, so its own depth is limited by that much
    // less: with 2 keys inside, to `json::deepest - 2`.
    SetNode(proposal, keys, json::Checked(change.value, json::deepest - inside));
}

/// Reads the rows and files that are about to change, instead of waiting for the database at each of them.
void ReadTogether(Draft& draft, Store& store, const std::vector<Change>& changes) {
    constexpr std::size_t most = 32; // because rows may have a megabyte
    if (changes.size() < 2) return;
    // As sets, they name a row once even if several changes are inside it. A path without a rule
    // throws here already, which refuses the whole request.
    std::set<std::string> rows, files;
    for (const Change& change : changes | std::views::take(most)) {
        if (change.kind == Change::Kind::SetNode) rows.insert(Tree::RowOf(KeysOfNode(change.path)));
        else files.insert(PathOf(KeysOfFile(change.path)));
    }
    store.ReadAhead(rows, {});
    store.ReadFilesAhead(files);
    for (const std::string& row : rows) draft.RowAt(row);
    for (const std::string& file : files) draft.FileAt(file);
}

/// Returns the places if they are different nodes of one player's requests and messages. Otherwise, returns nothing.
std::set<std::string> MailboxIn(const Read& request) try {
    // `Serve` and `AddLocks` both rely on this: if the result isn't empty, one read ahead covers
    // all places and no locks are taken. A looser test would let a reply mix states from different
    // moments.
    std::set<std::string> nodes;
    std::string player;
    for (const Place& place : request.places) {
        if (place.kind != Place::Kind::Node) return {};
        const Keys keys = KeysOfNode(place.path);
        const bool isMailbox = keys.size() == 3 && keys[0] == "socials" && Rules::For(keys).Depth() > 3;
        if (!isMailbox || (!player.empty() && player != keys[1])) return {};
        player = keys[1];
        if (!nodes.insert(PathOf(keys)).second) return {}; // reading it again takes another statement
    }
    return nodes;
} catch (const RefusedRequest&) { // it will be refused again when the place is read
    return {};
}

// A refused path adds no lock, but the other paths of the request still add theirs.
void AddLockOf(bool isNode, const std::string& path, std::vector<std::string>& locks) try {
    locks.push_back(isNode ? Rules::LockOfNode(KeysOfNode(path)) : Rules::LockOfFile(KeysOfFile(path)));
} catch (const RefusedRequest&) { // it will be refused again when it is served
}

} // namespace

std::string Tree::RowOf(const Keys& keys) {
    return PathOf(std::span(keys).first(std::min(keys.size(), Rules::For(keys).Depth())));
}

Found Tree::ValueAt(Store& store, const Keys& keys) {
    const std::size_t depth = Rules::For(keys).Depth();
    if (keys.size() < depth) {
        const std::string path = PathOf(keys);
        const std::vector<PathAndRow> rows = store.Below(path);
        // A range without rows counts as missing, not as an empty object. The skipped bytes are
        // the path and the slash after it.
        return rows.empty() ? Found() : Found{.exists = true, .value = Nested(rows, path.size() + 1)};
    }
    const std::optional<Row> row = store.Get(PathOf(std::span(keys).first(depth)));
    if (!row) return {};
    store.AddWorkOn(row->value.size() * (keys.size() - depth));
    const json::Text value = json::FindDeep(row->value, std::span(keys).subspan(depth));
    return {.exists = value.has_value(), .value = std::string(value.value_or(""))};
}

Reply Tree::Serve(Context& context, const Read& request) {
    Require(request.places.size() <= maxPlaces, "Too many places in one request");
    const double workBefore = context.store.Work();
    const std::set<std::string> mailbox = request.places.size() > 1 ? MailboxIn(request) : std::set<std::string>();
    const auto isAhead = [&](const std::string& node) { return context.store.IsAhead(node); };
    // `all_of` is true for an empty set, so other reads skip this. The first place is checked
    // before the store does any work for the caller; `ReadPlace` still checks each place on its
    // own.
    if (!std::ranges::all_of(mailbox, isAhead)) {
        Rules::CheckRead(context, KeysOfNode(request.places.front().path));
        context.store.ReadAhead({}, mailbox);
    }

    Reply reply;
    // Starts with a reserve for what surrounds the values in the message.
    std::size_t size = roomForTheEnvelope;
    for (const Place& place : request.places) {
        const Found& found = reply.found.emplace_back(ReadPlace(context, place));
        size += found.value.size() + found.facts.size();
        Require(size <= largestAnswer, "The answer would be too large");
        // Reads may cost twice as much as writes. The check follows each place, so the one that
        // crosses the limit has already been read.
        Require(context.store.Work() - workBefore <= 2 * maxWorkPerRequest, "The request takes too long");
    }
    return reply;
}

Reply Tree::Serve(Context& context, const ReadLast& request) {
    const Keys keys = KeysOfNode(request.path);
    Rules::CheckRanking(context.caller, keys, request.orderedBy, request.count);
    Reply reply;
    for (PathAndRow& entry : context.store.Highest(PathOf(keys), request.count))
        reply.found.push_back({true, std::string(LastKey(entry.path)), std::move(entry.row.value)});
    // Turns the store's order round, so the entry it returned first comes last.
    std::ranges::reverse(reply.found);
    return reply;
}

Reply Tree::Serve(Context& context, const Write& request) {
    Require(request.changes.size() + request.conditions.size() <= maxPlaces, "Too many places in one request");
    // Work is counted from here, so the conditions are charged as well.
    Proposal proposal{context, Draft(context.store)};
    for (const Condition& condition : request.conditions) {
        CheckCondition(context, condition);
        StayModest(proposal);
    }
    ReadTogether(proposal.draft, context.store, request.changes);
    for (const Change& change : request.changes) {
        Propose(proposal, change);
        StayModest(proposal);
    }
    // A range can unfold into many rows, so limiting the number of changes isn't enough.
    Require(proposal.draft.ChangedRows().size() <= 2 * maxPlaces, "Too many places in one request");
    Rules::CheckWrite(proposal);
    // Anything but zero gets here, so a write that shrinks the store is passed on too. This comes
    // before `Apply`, so nothing has been written if the limiter throws.
    if (const double growth = proposal.draft.Growth(RateLimiter::bytesPerRow))
        context.limiter.TakeStorage(context.caller, growth, context.nowMs);
    proposal.draft.Apply();

    std::deque<std::string>& addressed = context.caller.addressed;
    // Added after `Apply`, so a refused write grants nothing. With 30 names and 5 new ones, the
    // oldest 3 are dropped to keep 32.
    addressed.insert(addressed.end(), proposal.addressed.begin(), proposal.addressed.end());
    while (addressed.size() > maxPermits) addressed.pop_front();
    return {};
}

/// Reading a single place needs no locks, because one statement sees a consistent state anyway.
void Tree::AddLocks(const Read& request, std::vector<std::string>& locks) {
    if (request.places.size() < 2 || request.places.size() > maxPlaces) return;
    if (!MailboxIn(request).empty()) return; // one statement reads it all
    for (const Place& place : request.places) AddLockOf(place.kind == Place::Kind::Node, place.path, locks);
}

void Tree::AddLocks(const Write& request, std::vector<std::string>& locks) {
    // `Serve` refuses such a request before it reads anything, so it needs no locks.
    if (request.changes.size() + request.conditions.size() > maxPlaces) return;
    for (const Change& change : request.changes) AddLockOf(change.kind == Change::Kind::SetNode, change.path, locks);
    for (const Condition& each : request.conditions)
        AddLockOf(each.place.kind == Place::Kind::Node, each.place.path, locks);
}

} // namespace services::backend
