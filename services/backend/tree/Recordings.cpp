#include "services/backend/tree/Recordings.h"

#include "services/backend/RefusedRequest.h"
#include "services/backend/tree/Paths.h"
#include "services/backend/tree/Shares.h"

#include <algorithm>
#include <ranges>

namespace services::backend {
namespace {

constexpr std::int64_t maxUploads = 20;   ///< Per address. Only testers look at uploads.
constexpr std::int64_t maxPerShelf = 100; ///< Games read a whole shelf before a match.
constexpr std::int64_t msOfAPlace = 24 * 3600 * 1000;

bool IsUpload(std::string_view path) { return path.substr(0, path.find('/')) == Recordings::uploads; }
std::string ShelfOf(const std::string& path) { return path.substr(0, path.rfind('/')); }

/// Removes a recording to make room. If another server is using it at this moment, a later upload removes it.
bool Evict(Draft& draft, const std::string& path) {
    const bool isFree = draft.TryLock(path);
    if (isFree) Recordings::Remove(draft, path);
    return isFree;
}

/// Frees the address's only place on a shelf. Returns false if the recording there is less than a day old.
bool FreePlace(Context& context, Draft& draft, const std::string& place) {
    if (!context.store.Connection().TryLock({place})) return false; // another upload from there is taking it
    for (const PathAndRow& former : context.store.Highest(place, 1))
        if (context.nowMs < former.row.score.value_or(0) + msOfAPlace || !Evict(draft, former.path)) return false;
    return true;
}

/// Copies an upload to its shelf if `FreePlace` succeeds. The copy has the same owner, but no counters: nobody has
/// played against it.
void PutOnShelf(Context& context, Draft& draft, const std::string& upload) {
    const std::string path = Recordings::shelves + upload.substr(upload.find('/'));
    const std::string place = Shares::ListOf(ShelfOf(path), context.caller);
    if (draft.RowAt(path).after || !FreePlace(context, draft, place)) return;
    Row copy = *draft.RowAt(upload).after;
    copy.value = Recordings::WithoutCounters(copy.value);
    copy.list = place;
    draft.PutRow(path, std::move(copy));
    Recordings::TrimShelf(draft, path);
}

} // namespace

void Recordings::Submit(Context& context, Draft& draft, const std::string& path) {
    Row& row = *draft.RowAt(path).after;
    row.score = context.nowMs;
    row.list = Shares::ListOf(IsUpload(path) ? uploads : ShelfOf(path), context.caller);
    if (IsUpload(path)) {
        for (const PathAndRow& older :
             context.store.Highest(row.list, 2 * maxUploads) | std::views::drop(maxUploads - 1))
            Evict(draft, older.path);
        PutOnShelf(context, draft, path);
    } else if (path.starts_with(uploadsAndShelves)) {
        Require(FreePlace(context, draft, row.list), "This address has already submitted a recording here today");
    }
    TrimShelf(draft, path);
}

void Recordings::TrimShelf(Draft& draft, const std::string& path) {
    for (const std::string& other :
         Shares::RowsToEvict(draft, ShelfOf(path), draft.RowAt(path).after->owner, maxPerShelf))
        Evict(draft, other);
}

void Recordings::Remove(Draft& draft, const std::string& path) {
    const std::optional<Row> row = draft.RowAt(path).before;
    draft.RemoveRow(path);
    const std::string rest = path.substr(path.find('/'));
    if (!row || draft.RowAt(uploads + rest).after || draft.RowAt(shelves + rest).after) return;
    if (const std::string text = TextOf(draft, path, *row); !text.empty()) draft.RemoveFile(text);
}

std::string Recordings::TextOf(Draft& draft, const std::string& path, const Row& row) {
    const Keys keys = KeysOfNode(path);
    const Caller writer{.player = row.owner.player, .account = row.owner.account};
    // Events of the same kind have separate shelves, but share a folder for their texts.
    const std::string kind = json::AsString(json::Find(row.value, "game_type")).value_or("");
    for (const std::string& mode : {kind, keys[keys.size() - 3]}) {
        std::string file = "recordings/" + mode + '/' + keys.back();
        if (!IsKey(mode)) continue;
        if (const auto& text = draft.FileAt(file).after; text && writer.Owns(text->owner)) return file;
    }
    return {};
}

std::string Recordings::WithoutCounters(json::Text recording) {
    std::vector<json::Member> members = json::Members(recording.value_or(""));
    std::erase_if(members, [](const json::Member& member) {
        return member.name == "player_wins" || member.name == "player_loses" || member.name == "last_played";
    });
    return json::Object(members);
}

std::optional<std::int64_t> Recordings::CountAt(Context& context, const Keys& keys) {
    if (keys.size() == 3 && keys[0] == uploads && keys[2] == count)
        return context.store.RecentCount(PathOf(std::span(keys).first(2)) + "/metadata", context.nowMs);
    if (keys.size() == 4 && keys[0] == uploadsAndShelves && keys[1] == uploads && keys[3] == count)
        return context.store.CountContaining(uploadsAndShelves, "\"version\":" + json::Quoted(keys[2]));
    return std::nullopt;
}

void Recordings::TidyOld(Store& store) {
    store.Transaction({Sql::everything}, [&] {
        std::vector<PathAndRow> old = store.WithoutList(shelves);
        std::ranges::sort(old, std::greater(), [](const PathAndRow& each) { return each.row.score; });
        Draft draft(store);
        std::map<std::string, std::int64_t> counts;
        for (auto& [path, row] : old) {
            row.list = Shares::ListOf(IsUpload(path) ? uploads : ShelfOf(path), {.player = row.owner.player});
            if (++counts[row.list] > (IsUpload(path) ? maxUploads : 1)) Remove(draft, path);
            else draft.PutRow(path, row);
        }
        draft.Apply();
    });
}

} // namespace services::backend
