#include "services/backend/tree/Rules.h"

#include "services/backend/RateLimiter.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/protocol/Messages.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Recordings.h"
#include "services/backend/tree/Shares.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace services::backend {

/// One row of a write. `after` already names the caller as its owner.
struct RowEdit {
    Proposal& proposal;
    const Caller& caller;
    const std::string& path;
    const Keys& keys;
    const std::optional<Row>& before;
    std::optional<Row>& after;

    Draft& Others() const { return proposal.draft; }
    std::int64_t NowMs() const { return proposal.context.nowMs; }
    bool IsNew() const { return after && !before; }
    bool IsFreeOrOwned() const { return !before || caller.Owns(before->owner); }
    std::string Above(std::size_t count) const { return PathOf(std::span(keys).first(count)); }
    json::Text Member(std::string_view name) const { return json::Find(after->value, name); }
};

namespace {

constexpr std::size_t longestName = 20, longestMessage = 64;
constexpr std::int64_t maxSaveNames = 64;
constexpr std::int64_t highestInt = std::numeric_limits<std::int32_t>::max();
constexpr std::int64_t msPerDay = 24 * 3600 * 1000, msUntilStale = msPerDay, playsUntilStale = 3;
constexpr const char* ownedByOther = "This belongs to somebody else";

// ---------------------------------------------------------------- names

std::string NameRow(std::string_view name) { return std::string(Rules::names) + '/' + LowerCase(name); }

/// Removes spaces around a name, because players can't see them on the screen.
std::string Trimmed(std::string name) {
    name.erase(name.find_last_not_of(' ') + 1);
    return name.erase(0, name.find_first_not_of(' '));
}

const Owner* HolderOf(const std::optional<std::string>& name, Draft& draft) {
    if (!name || !Rules::CanBeName(*name)) return nullptr;
    const std::optional<Row>& row = draft.RowAt(NameRow(*name)).after;
    return row ? &row->owner : nullptr;
}

bool OwnsName(const RowEdit& edit, const std::optional<std::string>& name) {
    const Owner* holder = HolderOf(name, edit.Others());
    return holder != nullptr && edit.caller.Owns(*holder);
}

/// Removes the caller's other rows in this list, which may only have one row per player.
void RemoveOtherRowsOfCaller(RowEdit& edit, const std::string& list) {
    Draft& draft = edit.Others();
    for (const std::string& other : draft.ChangedRows())
        Require(other == edit.path || !other.starts_with(list + '/') || !draft.RowAt(other).after,
                "A player can have only one of these");
    edit.after->list = list;
    for (const PathAndRow& other : edit.proposal.context.store.OfPlayer(edit.caller.player, list))
        if (other.path != edit.path) draft.RemoveRow(other.path);
}

/// Moves a pending claim to the player's new name. It belongs to the player, not to the next holder of the old name.
void TakeClaimAlong(RowEdit& edit) {
    const auto claimOf = [](std::string_view name) { return "pending_claims/" + std::string(name); };
    Draft& draft = edit.Others();
    std::optional<Row> claim;
    for (const PathAndRow& former : edit.proposal.context.store.OfPlayer(edit.caller.player, Rules::names)) {
        claim = draft.RowAt(claimOf(LastKey(former.path))).after;
        draft.RemoveRow(claimOf(LastKey(former.path)));
    }
    if (claim) draft.PutRow(claimOf(edit.keys[1]), *claim);
    else draft.RemoveRow(claimOf(edit.keys[1]));
}

void JudgeName(RowEdit& edit) {
    Require(edit.IsFreeOrOwned(), "This name is taken");
    if (!edit.after) return;
    const auto name = json::AsString(edit.Member("Nickname"));
    Require(name && Rules::CanBeName(*name) && LowerCase(*name) == edit.keys[1], "Invalid name");
    Require(edit.caller.IsPlayer(json::AsString(edit.Member("PhotonUserId")).value_or("")), ownedByOther);
    if (edit.IsNew()) {
        edit.proposal.context.limiter.Take(RateLimiter::Rate::Names, edit.caller, 1, edit.NowMs());
        TakeClaimAlong(edit);
    }
    RemoveOtherRowsOfCaller(edit, Rules::names);
}

void JudgeId(RowEdit& edit) {
    Require(edit.caller.IsPlayer(edit.keys[1]), ownedByOther);
    Require(!edit.after || OwnsName(edit, json::AsString(edit.after->value)), "This isn't the caller's name");
}

void JudgePendingClaim(RowEdit& edit) {
    Require(edit.keys[1] == LowerCase(edit.keys[1]) && OwnsName(edit, edit.keys[1]), ownedByOther);
    Require(!edit.after || edit.after->value == "\"\"", "A claim can only be cleared");
}

// ---------------------------------------------------------------- saves

void JudgeSave(RowEdit& edit) {
    Require(edit.caller.IsAccount(edit.keys[1]), ownedByOther);
    Require(!edit.IsNew() || edit.Others().CountBelow(edit.Above(2)) <= maxSaveNames, "Too many saves");
}

// ---------------------------------------------------------------- friends

void MakeRoomInSocialNode(RowEdit& edit) {
    const std::string node = edit.Above(3);
    edit.after->score = edit.NowMs();
    edit.after->list = Shares::ListOf(node, edit.caller);
    if (!edit.IsNew()) return;
    for (const std::string& other : Shares::RowsToEvict(edit.Others(), node, edit.after->owner, Rules::maxRowsPerNode))
        edit.Others().RemoveRow(other);
}

void DemandTicks(const RowEdit& edit) { Require(json::AsInteger(edit.after->value).has_value(), "Invalid time"); }
bool IsAddressee(const RowEdit& edit) { return edit.caller.IsPlayer(edit.keys[1]); }
bool IsSender(const RowEdit& edit) { return edit.caller.IsPlayer(edit.keys[3]); }

void JudgeOnlineTime(RowEdit& edit) {
    Require(IsAddressee(edit), ownedByOther);
    if (edit.after) DemandTicks(edit);
}

void JudgeRejection(RowEdit& edit) {
    Require(edit.after ? IsSender(edit) : IsAddressee(edit), ownedByOther);
    if (!edit.after) return;
    DemandTicks(edit);
    MakeRoomInSocialNode(edit);
}

void JudgeFriendRequest(RowEdit& edit) {
    Require(IsSender(edit) || (!edit.after && IsAddressee(edit)), ownedByOther);
    if (!edit.after) return;
    DemandTicks(edit);
    MakeRoomInSocialNode(edit);
    edit.proposal.addressed.push_back(edit.keys[1]);
}

void JudgeMessage(RowEdit& edit) {
    Require(edit.after ? IsSender(edit) : IsAddressee(edit), ownedByOther);
    if (!edit.after) return;
    const auto text = json::AsString(edit.after->value);
    Require(IsDigits(edit.keys[4]) && json::AsInteger(edit.keys[4]), "A message's key must be its time");
    Require(text && IsPlainText(*text, longestMessage), "A message must be a string of at most 64 characters");
    MakeRoomInSocialNode(edit);
    edit.proposal.addressed.push_back(edit.keys[1]);
}

void JudgeInbox(RowEdit& edit) { Require(!edit.after && IsAddressee(edit), ownedByOther); }

// ---------------------------------------------------------------- leaderboards

struct Board {
    std::string_view name, orderedBy;
    int shown;
};
constexpr Board duels{"pvp", "trophies", 20}, coopRuns{"coop", "wave", 10};

void Rank(RowEdit& edit, const Board& board) {
    const auto score = json::AsInteger(edit.Member(board.orderedBy));
    Require(json::AsInteger(std::string_view(edit.keys[1]).substr(1)).has_value(), "Invalid season");
    Require(score && *score >= 0 && *score <= highestInt, "Invalid score");
    edit.after->list = edit.Above(2);
    edit.after->score = score;
}

void JudgeDuelEntry(RowEdit& edit) {
    const std::string& key = edit.keys[2];
    const bool ownsKey = edit.caller.IsAccount(key) || OwnsName(edit, key);
    if (!edit.after) return Require(ownsKey || edit.IsFreeOrOwned(), ownedByOther);
    Require(ownsKey && !edit.caller.player.empty(), ownedByOther);
    Require(OwnsName(edit, json::AsString(edit.Member("nickname"))), "This isn't the caller's name");
    Rank(edit, duels);
    RemoveOtherRowsOfCaller(edit, edit.Above(2));
}

void JudgeCoopEntry(RowEdit& edit) {
    Require(edit.IsNew(), "An entered run can't be changed");
    const auto name = json::AsString(edit.Member("p1"));
    const std::string& key = edit.keys[2];
    Require(OwnsName(edit, name) && key.starts_with(*name) && IsDigits(key.substr(name->size())),
            "This isn't the caller's name");
    Rank(edit, coopRuns);
}

// ---------------------------------------------------------------- duels

/// If both players have left a duel, the first defeat that reaches the server counts, and the other player wins.
void JudgeLostDuel(RowEdit& edit) {
    Require(edit.IsNew(), "This duel already has a loser");
    Require(edit.caller.IsPlayer(json::AsString(edit.after->value).value_or("")), ownedByOther);
    edit.after->list = edit.keys[0];
    edit.after->score = edit.NowMs();
}

// ---------------------------------------------------------------- recordings

/// Returns 0 if the text isn't a count.
std::int64_t CountIn(json::Text text) { return std::max<std::int64_t>(json::AsInteger(text).value_or(0), 0); }

bool IsIncrement(json::Text before, json::Text after) {
    return CountIn(before) < highestInt && json::AsInteger(after) == CountIn(before) + 1;
}

/// Returns how often players have won or lost against the recording.
std::int64_t PlaysOf(std::string_view recording) {
    const auto count = [&](const char* name) { return std::min(CountIn(json::Find(recording, name)), highestInt); };
    return count("player_wins") + count("player_loses");
}

void JudgeCounting(RowEdit& edit) {
    const json::Text before = edit.before ? json::Text(edit.before->value) : std::nullopt;
    Require(Recordings::WithoutCounters(before) == Recordings::WithoutCounters(edit.after->value),
            "A submitted recording can't be changed");
    for (const std::string_view counter : {"player_wins", "player_loses", "last_played"}) {
        const json::Text was = json::Find(before, counter), is = edit.Member(counter);
        const bool movesOn = counter == "last_played" ? CountIn(is) > CountIn(was) : IsIncrement(was, is);
        Require(was == is || movesOn, "A counter can only go up by one");
    }
    edit.proposal.context.limiter.Take(RateLimiter::Rate::Counts, edit.caller, 1, edit.NowMs(), edit.path);

    edit.after->owner = edit.before ? edit.before->owner : Owner(); // counting doesn't change the owner
    if (edit.after->owner.player.empty()) edit.after->score = edit.NowMs();
    if (edit.IsNew()) Recordings::TrimShelf(edit.Others(), edit.path);
}

void JudgeRecordingRemoval(RowEdit& edit) {
    if (!edit.before) return;
    const Row& row = *edit.before;
    const bool isStale = edit.NowMs() - row.score.value_or(0) >= msUntilStale ||
                         PlaysOf(row.value) >= playsUntilStale ||
                         Recordings::TextOf(edit.Others(), edit.path, row).empty();
    // Players can't remove their recording from `cassettes`, or they could submit another one on the same day.
    const bool ownsRow = edit.caller.Owns(row.owner) && edit.keys[0] != Recordings::shelves;
    Require(ownsRow || (edit.keys[0] == Recordings::uploadsAndShelves && isStale), ownedByOther);
    Recordings::Remove(edit.Others(), edit.path);
}

void JudgeRecording(RowEdit& edit) {
    if (!edit.after) return JudgeRecordingRemoval(edit);
    Require(json::IsObject(edit.after->value), "Invalid recording");
    // The recordings that come with the game have only their counters here.
    if (edit.before || Recordings::WithoutCounters(edit.after->value) == "{}") return JudgeCounting(edit);
    Require(edit.keys[0] != Recordings::shelves && !edit.caller.player.empty(), "Recordings can't be submitted here");
    Require(!std::exchange(edit.proposal.submitsRecording, true), "Submit one recording at a time");
    const Owner* holder = HolderOf(Trimmed(json::AsString(edit.Member("player_name")).value_or("")), edit.Others());
    Require(holder == nullptr || edit.caller.Owns(*holder), "This isn't the caller's name");
    Recordings::Submit(edit.proposal.context, edit.Others(), edit.path);
}

// ---------------------------------------------------------------- the table

using enum Rule::Readers;

/// The first matching rule applies.
const Rule rules[] = {
    {{"saves", "*", "*"}, 2, OwnAccount, JudgeSave},
    {{"socials", "*", "onlineTimestamp"}, 3, Identified, JudgeOnlineTime},
    {{"socials", "*", "friendRequests", "*"}, 3, OwnPlayer, JudgeFriendRequest},
    {{"socials", "*", "rejectedRequests", "*"}, 3, OwnPlayer, JudgeRejection},
    {{"socials", "*", "incomingMessages", "*", "*"}, 3, OwnPlayer, JudgeMessage},
    {{Rules::names, "*"}, 2, Identified, JudgeName},
    {{"ids", "*"}, 2, Identified, JudgeId},
    {{duels.name, "s*", "*"}, 3, Nobody, JudgeDuelEntry},
    {{coopRuns.name, "s*", "*"}, 3, Nobody, JudgeCoopEntry},
    {{Rules::lostDuels, "*"}, 2, Identified, JudgeLostDuel},
    {{"promo_prod", "*"}, 2, IdentifiedRarely, nullptr},
    {{"pending_claims", "*"}, 2, NameHolder, JudgePendingClaim},
    {{Recordings::uploads, "*", Recordings::count}, 3, Identified, nullptr},
    {{Recordings::uploadsAndShelves, Recordings::uploads, "*", Recordings::count}, 4, Identified, nullptr},
    {{Recordings::shelves, "*", "metadata*", "*", "*", "*"}, 5, Identified, JudgeRecording},
    {{Recordings::uploads, "*", "metadata*", "*", "*", "*"}, 5, Identified, JudgeRecording},
    {{"cassettes_dev", "*", "metadata*", "*", "*", "*"}, 5, Identified, JudgeRecording},
    {{Recordings::uploadsAndShelves, "*", "*", "*"}, 3, Identified, JudgeRecording},
    {{"inbox", "*", "*"}, 2, OwnPlayer, JudgeInbox},
    {{"settings"}, 1, Everybody, nullptr},
};

bool Fits(const Rule& rule, const Keys& keys) {
    const auto fits = [](std::string_view wanted, const std::string& key) {
        return wanted.ends_with('*') ? key.starts_with(wanted.substr(0, wanted.size() - 1)) : key == wanted;
    };
    const auto count = static_cast<std::ptrdiff_t>(std::min(keys.size(), rule.Depth()));
    return keys.size() >= rule.minKeys &&
           std::equal(rule.pattern.begin(), rule.pattern.begin() + count, keys.begin(), fits);
}

void RequireIdentity(const Caller& caller) { Require(!caller.IsUnidentified(), "Not identified"); }

// ---------------------------------------------------------------- files

bool IsRecordingFile(const Keys& keys) { return keys.size() == 3 && keys[0] == "recordings"; }

/// Returns the account in "<account>/<name>" or "<account>_<name>", or an empty string for any other path.
std::string AccountOfFile(const Keys& keys) {
    if (keys.size() == 2) return keys[0];
    const std::size_t end = keys[0].find('_');
    return keys.size() == 1 && end != std::string::npos ? keys[0].substr(0, end) : "";
}

/// One lock covers a recording's text and its rows on all shelves.
std::string LockOfRecording(const std::string& name) { return "recordings/" + name; }

void JudgeFile(Proposal& proposal, const std::string& path) {
    const Caller& caller = proposal.context.caller;
    const Keys keys = KeysOfFile(path);
    Draft::FileEntry& file = proposal.draft.FileAt(path);
    if (IsRecordingFile(keys)) {
        Require(!file.before || (!file.after && caller.Owns(file.before->owner)), "This recording already exists");
    } else {
        Require(caller.IsAccount(AccountOfFile(keys)), ownedByOther);
        const auto count = [&](char mark) { return proposal.draft.CountFilesBeginning(caller.account + mark); };
        Require(file.before || !file.after || count('/') + count('_') <= maxSaveNames, "Too many saves");
    }
    if (!file.after) return;
    Require(file.after->bytes.size() <= Rules::largestSave, "Too large to store");
    file.after->owner = {caller.player, caller.account};
}

void JudgeRow(Proposal& proposal, const std::string& path) {
    const Caller& caller = proposal.context.caller;
    const Keys keys = KeysOfNode(path);
    const Rule& rule = Rules::For(keys);
    Require(rule.judge != nullptr, "Only the operator can write this");
    Draft::Entry<Row>& entry = proposal.draft.RowAt(path);
    if (entry.after) {
        // A row that was written while signed in stays with the account when its player changes it after signing out.
        const bool keepsAccount = caller.account.empty() && entry.before && caller.IsPlayer(entry.before->owner.player);
        entry.after->owner = {caller.player, keepsAccount ? entry.before->owner.account : caller.account};
    }
    // Check the size before a rule parses the value.
    Require(!entry.after || entry.after->value.size() <= Rules::LargestRowOf(rule), "Too large to store");
    RowEdit edit{proposal, caller, path, keys, entry.before, entry.after};
    rule.judge(edit);
}

} // namespace

bool Rules::CanBeName(std::string_view name) {
    const auto isPrintable = [](char letter) { return letter >= ' ' && letter <= '~'; };
    return !name.empty() && name.size() <= longestName && std::ranges::all_of(name, isPrintable) && IsKey(name) &&
           name.front() != ' ' && name.back() != ' ';
}

const Rule& Rules::For(const Keys& keys) {
    for (const Rule& rule : rules)
        if (Fits(rule, keys)) return rule;
    throw RefusedRequest("This path is inaccessible");
}

std::size_t Rules::LargestRowOf(const Rule& rule) { return rule.judge == JudgeSave ? largestSave : largestRow; }

void Rules::CheckRead(Context& context, const Keys& keys) {
    const Caller& caller = context.caller;
    const Rule::Readers readers = For(keys).readers;
    if (readers != Everybody) RequireIdentity(caller);
    switch (readers) {
    case Everybody:
    case Identified: return;
    case Nobody: throw RefusedRequest("Leaderboards can only be read from the top");
    case IdentifiedRarely: return context.limiter.Take(RateLimiter::Rate::PromoCodes, caller, 1, context.nowMs);
    case OwnPlayer: return Require(caller.IsPlayer(keys[1]), ownedByOther);
    case OwnAccount: return Require(caller.IsAccount(keys[1]), ownedByOther);
    case NameHolder:
        const std::optional<Row> name = context.store.Get(NameRow(keys[1]));
        return Require(name && caller.Owns(name->owner), ownedByOther);
    }
}

void Rules::CheckFileRead(const Caller& caller, const Keys& keys) {
    if (keys[0] == contentsFolder) return; // games need the contents before they have loaded a player
    RequireIdentity(caller);
    Require(IsRecordingFile(keys) || caller.IsAccount(AccountOfFile(keys)), ownedByOther);
}

void Rules::CheckListen(const Caller& caller, const Keys& keys) {
    RequireIdentity(caller);
    const auto is = [&](const char* first, const char* third) {
        return keys.size() == 3 && keys[0] == first && keys[2] == third;
    };
    Require(is("socials", "onlineTimestamp") || is(names, "Trophies") ||
                (is("saves", "meta") && caller.IsAccount(keys[1])) ||
                (keys.size() == 2 && keys[0] == "inbox" && caller.IsPlayer(keys[1])),
            "The caller can't listen to this");
}

void Rules::CheckRanking(const Caller& caller, const Keys& keys, const std::string& orderedBy, int count) {
    RequireIdentity(caller);
    const auto isOf = [&](const Board& board) {
        return keys.size() == 2 && keys[0] == board.name && orderedBy == board.orderedBy && count <= board.shown;
    };
    Require(count > 0 && (isOf(duels) || isOf(coopRuns)), "Unknown leaderboard, or too many entries requested");
}

void Rules::CheckWrite(Proposal& proposal) {
    RequireIdentity(proposal.context.caller);
    // Only the caller's own changes are checked, not what the rules add. Names come before other rows, because some
    // rules depend on them.
    std::vector<std::string> rows = proposal.draft.ChangedRows();
    std::ranges::stable_partition(rows, [](const std::string& path) { return path.starts_with(names); });
    for (const std::string& path : proposal.draft.ChangedFiles()) JudgeFile(proposal, path);
    for (const std::string& path : rows) JudgeRow(proposal, path);
}

std::string Rules::LockOfNode(const Keys& keys) {
    const Rule& rule = For(keys);
    if (rule.judge == JudgeRecording && keys.size() >= rule.Depth()) return LockOfRecording(keys[rule.Depth() - 1]);
    if (keys[0] == "socials" || keys[0] == "inbox") return "socials/" + keys[1];
    return PathOf(std::span(keys).first(rule.minKeys)); // covers all rows that a single change can replace
}

std::string Rules::LockOfFile(const Keys& keys) {
    return IsRecordingFile(keys) ? LockOfRecording(keys.back()) : "saves/" + AccountOfFile(keys);
}

std::string Rules::NameOfCaller(Context& context) {
    const std::vector<PathAndRow> rows = context.store.OfPlayer(context.caller.player, names);
    return rows.empty() ? "" : json::AsString(json::Find(rows.front().row.value, "Nickname")).value_or("");
}

} // namespace services::backend
