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

/// Returns the version that the recording names, or an empty string if there is no valid one.
std::string VersionOf(const std::optional<Row>& row) {
    const auto version = row ? json::AsString(json::Find(row->value, "version")) : std::nullopt;
    return version && IsKey(*version) && IsPlainText(*version, 16) ? *version : "";
}

/// Frees the address's only place on a shelf. Returns false if the recording there is less than a day old.
bool FreePlace(Context& context, Draft& draft, const std::string& place) {
    for (const PathAndRow& former : context.store.Highest(place, 1)) {
        if (context.nowMs < former.row.score.value_or(0) + msOfAPlace) return false;
        Recordings::Remove(draft, former.path);
    }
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
            Remove(draft, older.path);
        PutOnShelf(context, draft, path);
    } else if (path.starts_with(uploadsAndShelves)) {
        Require(FreePlace(context, draft, row.list), "This address has already submitted a recording here today");
    }
    TrimShelf(draft, path);
}

void Recordings::TrimShelf(Draft& draft, const std::string& path) {
    for (const std::string& other :
         Shares::RowsToEvict(draft, ShelfOf(path), draft.RowAt(path).after->owner, maxPerShelf))
        Remove(draft, other);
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

void Recordings::CountUploads(Draft& draft) {
    std::set<std::string> versions;
    std::map<std::string, std::int64_t> moreOnShelves; // by version
    for (const std::string& path : draft.ChangedRows()) {
        if (IsUpload(path)) versions.insert(path.substr(0, path.find('/', path.find('/') + 1)));
        if (!path.starts_with(uploadsAndShelves)) continue;
        const Draft::Entry<Row>& entry = draft.RowAt(path);
        if (const std::string version = VersionOf(entry.after); !version.empty()) ++moreOnShelves[version];
        if (const std::string version = VersionOf(entry.before); !version.empty()) --moreOnShelves[version];
    }
    for (const std::string& version : versions) {
        const std::string count = version + "/cassetteCount";
        const int itself = draft.RowAt(count).after ? 1 : 0;
        draft.PutRow(count, {std::to_string(draft.CountBelow(version) - itself)});
    }
    for (const auto& [version, more] : moreOnShelves) {
        const std::string count = std::string(uploadsAndShelves) + '/' + uploads + '/' + version + "/cassetteCount";
        const auto before = draft.RowAt(count).after;
        const std::int64_t counted = before ? json::AsInteger(before->value).value_or(0) : 0;
        if (more != 0) draft.PutRow(count, {std::to_string(std::max<std::int64_t>(counted + more, 0))});
    }
}

void Recordings::TidyOld(Store& store) {
    store.Transaction({shelves}, [&] {
        std::vector<PathAndRow> old = store.WithoutList(shelves);
        std::ranges::sort(old, std::greater(), [](const PathAndRow& each) { return each.row.score; });
        Draft draft(store);
        std::map<std::string, std::int64_t> counts;
        for (auto& [path, row] : old) {
            row.list = Shares::ListOf(IsUpload(path) ? uploads : ShelfOf(path), {.player = row.owner.player});
            if (++counts[row.list] > (IsUpload(path) ? maxUploads : 1)) Remove(draft, path);
            else draft.PutRow(path, row);
        }
        CountUploads(draft);
        draft.Apply();
    });
}

} // namespace services::backend
