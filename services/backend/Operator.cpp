#include "services/backend/Operator.h"

#include "services/backend/Backend.h"
#include "services/backend/Functions.h"
#include "services/backend/Push.h"
#include "services/backend/RefusedRequest.h"
#include "services/backend/Secrets.h"
#include "services/backend/accounts/Accounts.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Recordings.h"
#include "services/backend/tree/Rules.h"

#include <fmt/chrono.h>
#include <fmt/format.h>
#include <fstream>
#include <nlohmann/json.hpp>

namespace services::backend {
namespace {

using Document = nlohmann::ordered_json;

constexpr std::int64_t shownAlerts = 10'000, largestAmount = std::numeric_limits<std::int32_t>::max();
constexpr std::size_t longestCode = 64;
constexpr std::int64_t ticksPerSecond = 10'000'000, ticksAtUnixEpoch = 621'355'968'000'000'000;

/// Every member that a promo record may have, with an example value of its type.
constexpr const char* fullestPromo = R"({
    "metadata": {"enable": true, "max_claim": 1, "valid_until": 1, "require_cloud_login": true, "re_redeemable": true,
                 "min_version": "", "max_arena": 1, "min_arena": 1},
    "coins": 1, "gems": 1, "event_tickets": 1, "nof_commons": 1, "nof_rare": 1, "nof_epic": 1, "nof_legendary": 1,
    "cards_package": [{"card_id": 1, "amount": 1}], "chests": [{"chest_id": 1, "amount": 1}],
    "grant_korvane_pass": true
})";

Document ParseObject(const std::string& text) {
    Require(text.size() <= Rules::largestSave, "The file is larger than 1 MB");
    const auto isShallow = [](int depth, Document::parse_event_t, const Document&) {
        Require(depth <= static_cast<int>(json::deepest), "The file is nested too deeply");
        return true;
    };
    try {
        Document parsed = Document::parse(text, isShallow);
        Require(parsed.is_object(), "The file must contain one JSON object");
        return parsed;
    } catch (const Document::exception& error) {
        throw RefusedRequest(std::string("The file isn't valid JSON: ") + error.what());
    }
}

void CheckShape(const Document& value, const Document& example, const std::string& name) {
    const bool fits = example.is_number() ? value.is_number_integer() : value.type() == example.type();
    if (!fits) throw RefusedRequest(fmt::format("\"{}\" must look like {}", name, example.dump()));
    if (value.is_number() && name != "valid_until" && std::abs(value.get<double>()) > largestAmount)
        throw RefusedRequest(fmt::format("\"{}\" is too large", name));
    if (value.is_array())
        for (const Document& each : value) CheckShape(each, example.front(), name);
    if (!value.is_object()) return;
    for (const auto& [member, inner] : value.items()) {
        if (!example.contains(member)) throw RefusedRequest(fmt::format("\"{}\" has no member \"{}\"", name, member));
        CheckShape(inner, example.at(member), member);
    }
}

/// Returns the end of a day such as "2027-01-31" (UTC) in ticks.
std::int64_t TicksAtEndOf(const std::string& day) {
    using namespace std::chrono;
    int y = 0, length = 0;
    unsigned m = 0, d = 0;
    const bool isRead =
        std::sscanf(day.c_str(), "%4d-%2u-%2u%n", &y, &m, &d, &length) == 3 && length == std::ssize(day);
    const year_month_day date{year(y), month(m), std::chrono::day(d)};
    Require(isRead && date.ok(), "\"valid_until\" must be a day such as \"2027-01-31\", or a number of ticks");
    return ticksAtUnixEpoch + seconds((sys_days(date) + days(1)).time_since_epoch()).count() * ticksPerSecond - 1;
}

/// Refuses goods of which the game would only give a part, although the code would then be used up.
void CheckCombination(const Document& record) {
    std::set<std::string> goods;
    for (const auto& [name, value] : record.items())
        if (value == true || (value.is_number() && value > 0) || (value.is_array() && !value.empty()))
            goods.insert(name.starts_with("nof_") ? "random cards" : name);
    const bool isOneKind = goods.size() == 1;
    Require(isOneKind || !goods.contains("grant_korvane_pass"), "The pass can't be given together with other goods");
    Require(!goods.contains("cards_package") || !goods.contains("random cards"),
            "A code gives either the cards of \"cards_package\" or random ones");
    for (const Document& card : record.value("cards_package", Document::array()))
        Require(card.value("card_id", 0) > 0 && card.value("amount", 0) > 0,
                "Each card needs an \"amount\" and a \"card_id\" above 0");
    if (!goods.contains("chests")) return;
    const Document& chests = record.at("chests");
    Require(isOneKind && chests.size() == 1 && chests[0].value("amount", 1) == 1,
            "A code can only give a single chest, and nothing else with it");
}

Document CheckedPromo(Document record) {
    const Document::json_pointer end("/metadata/valid_until");
    Require(record.contains(end),
            "The record needs \"metadata\" with \"valid_until\". Without it, the code has already expired");
    if (record.at(end).is_string()) record[end] = TicksAtEndOf(record.at(end));
    CheckShape(record, Document::parse(fullestPromo), "record");
    CheckCombination(record);
    return record;
}

std::map<std::string, std::string> CheckedGoods(const std::vector<std::string>& arguments) {
    constexpr const char* known = "Goods must be coins=N, gems=N, cardID=N with cardIDPayout=N, or noads=true";
    std::map<std::string, std::string> goods;
    for (const std::string& argument : arguments) {
        const std::size_t mark = argument.find('=');
        Require(mark != argument.npos, known);
        const std::string name = argument.substr(0, mark), value = argument.substr(mark + 1);
        const bool isAmount = name == "coins" || name == "gems" || name == "cardID" || name == "cardIDPayout";
        Require(isAmount || argument == "noads=true", known);
        const std::int64_t amount = json::AsInteger(value).value_or(0);
        Require(!isAmount || (amount > 0 && amount <= largestAmount), "Amounts must be whole numbers above 0");
        Require(goods.emplace(name, value).second, "Each kind of goods can only be given once");
    }
    Require(!goods.empty() && goods.contains("cardID") == goods.contains("cardIDPayout"), known);
    return goods;
}

/// The published setting that lists the content bundles.
constexpr const char* catalogOfContents = "RemoteAssetBundles";

Document PublishedSettings(Store& store) {
    const std::optional<Row> row = store.Get("settings");
    return row ? Document::parse(row->value) : Document::object();
}

std::string ReadWhole(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(file), {}};
    if (!file.is_open() || file.bad()) throw std::runtime_error("Can't read " + path.string());
    return bytes;
}

bool ShowsItsWritersName(const std::string& path) {
    return std::ranges::any_of(std::array{"pvp/", "coop/", "cassettes", Recordings::uploadsAndShelves},
                               [&](const char* start) { return path.starts_with(start); });
}

/// Replaces control characters in UTF-8 text. Strangers write alerts, and mustn't control the operator's terminal.
std::string Printable(const std::string& text) {
    std::string shown;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const auto byte = [&](std::size_t ahead) { return static_cast<unsigned char>(text.c_str()[at + ahead]); };
        const bool isWideControl = byte(0) == 0xc2 && byte(1) < 0xa0;
        shown += byte(0) < 32 || byte(0) == 127 || isWideControl ? ' ' : text[at];
        if (isWideControl) ++at;
    }
    return shown;
}

} // namespace

std::string Operator::PlayerNamed(const std::string& nickname) {
    const bool canBeOne = IsPlainText(nickname, longestCode) && IsKey(nickname);
    const auto row = canBeOne ? store.Get(PathOf(Keys{Rules::names, LowerCase(nickname)})) : std::nullopt;
    if (!row || row->owner.player.empty()) throw RefusedRequest("No player has the nickname " + json::Quoted(nickname));
    return row->owner.player;
}

std::string Operator::Publish(const std::string& json) {
    Document settings = ParseObject(json);
    const std::size_t count = settings.size();
    store.Transaction({"settings"}, [&] {
        const Document former = PublishedSettings(store);
        if (!settings.contains(catalogOfContents) && former.contains(catalogOfContents))
            settings[catalogOfContents] = former.at(catalogOfContents);
        store.Put("settings", {settings.dump()});
    });
    return fmt::format("Published {} setting{}. Players get the new values when they next start the game.\n", count,
                       count == 1 ? "" : "s");
}

std::string Operator::PublishContents(const std::filesystem::path& packed) {
    std::string catalog = ReadWhole(packed / "resources/AssetBundles.json");
    const std::string beside = "file:bundles/", here = fmt::format("cloud:{}/", contentsFolder);
    for (std::size_t at = 0; (at = catalog.find(beside, at)) != catalog.npos;) catalog.replace(at, beside.size(), here);

    std::vector<std::string> changed;
    store.Transaction({"settings"}, [&] {
        for (const auto& entry : std::filesystem::directory_iterator(packed / "bundles")) {
            const std::string name = entry.path().filename(), path = fmt::format("{}/{}", contentsFolder, name);
            const std::string bytes = ReadWhole(entry.path());
            // With a slow connection, games would give up this download.
            if (bytes.size() > largestRequest)
                throw RefusedRequest(
                    fmt::format("The bundle \"{}\" has more than 4 MB. Make its files smaller.", name));
            const auto former = store.GetFile(path, Store::Bytes::With);
            if (former && former->bytes == bytes) continue;
            const std::int64_t now = Backend::SystemMs();
            store.PutFile(path, {.bytes = bytes, .facts = "{}", .createdMs = now, .updatedMs = now});
            if (name != "manifest") changed.push_back(name);
        }
        Document settings = PublishedSettings(store);
        settings[catalogOfContents] = ParseObject(catalog);
        store.Put("settings", {settings.dump()});
    });
    std::ranges::sort(changed);
    return fmt::format(
        "Published the contents. Changed since the last time: {}. Players get them when they next start the game.\n",
        changed.empty() ? "nothing" : fmt::format("{}", fmt::join(changed, ", ")));
}

std::string Operator::Promo(const std::string& json) {
    Document promo = ParseObject(json);
    Require(promo.contains("code") && promo.contains("record"), "The file needs a \"code\" and its \"record\"");
    const Document record = CheckedPromo(promo.at("record"));
    promo.erase("record");
    CheckShape(promo, Document::parse(R"({"code": "welcome", "nicknames": ["Anna"]})"), "the file");
    const std::string code = LowerCase(promo.at("code").get<std::string>());
    Require(!code.empty() && IsPlainText(code, longestCode) && IsKey(code) && code.find(' ') == code.npos,
            "A code must have 1 to 64 characters, without spaces and # $ . / [ ]");

    const auto nicknames = promo.value("nicknames", std::vector<std::string>());
    const auto claimOf = [](const std::string& nickname) { return "pending_claims/" + LowerCase(nickname); };
    // Otherwise, a player who is just changing their name could leave the claim behind.
    store.Transaction({Sql::everything}, [&] {
        store.Put("promo_prod/" + code, {record.dump()});
        for (const std::string& nickname : nicknames) {
            PlayerNamed(nickname);
            store.Put(claimOf(nickname), {json::Quoted(code)});
        }
    });
    const bool isOn = record.at("metadata").value("enable", false);
    return fmt::format("Stored the code {}{}{}.\n", code, isOn ? "" : ", which isn't enabled",
                       nicknames.empty() ? "" : fmt::format(", as a pending claim for {}", fmt::join(nicknames, ", ")));
}

std::string Operator::Grant(const std::string& nickname, const std::vector<std::string>& goods) {
    const auto checked = CheckedGoods(goods);
    const std::string player = PlayerNamed(nickname);
    store.Transaction({Rules::LockOfNode({"inbox", player})},
                      [&] { Push::Grant(store, player, checked, Backend::SystemMs()); });
    return fmt::format("{} gets the goods now, or on their next visit.\n", nickname);
}

std::string Operator::Remove(const std::string& nickname) {
    Require(Rules::CanBeName(nickname), "This isn't a valid nickname, so no player can have it");
    const std::string name = PathOf(Keys{Rules::names, LowerCase(nickname)});
    std::string holder;
    std::int64_t removed = 0;
    // Otherwise, the holder could write another row before the name is blocked, and nobody could remove it.
    store.Transaction({Sql::everything}, [&] {
        holder = store.Get(name).value_or(Row()).owner.player;
        Draft draft(store);
        for (const PathAndRow& each : store.ListedOfPlayer(holder)) {
            if (!ShowsItsWritersName(each.path)) continue;
            Recordings::Remove(draft, each.path); // leaderboard entries are like recordings without a text
            ++removed;
        }
        draft.RemoveRow("ids/" + holder);
        draft.PutRow(name, {"{}"}); // a name whose row has no owner can't be taken
        draft.Apply();
    });
    if (holder.empty()) return fmt::format("No player has the name {}. Nobody can take it now.\n", nickname);
    return fmt::format("Removed {} with {} leaderboard entries and recordings. Nobody can take this name again.\n",
                       nickname, removed);
}

std::string Operator::NewPassword(const std::string& email) {
    // Digits can be read out in any language, and are on every keyboard.
    const std::string password = fmt::format("{:012}", std::stoull(RandomHex(8), nullptr, 16) % 1'000'000'000'000);
    const std::string hash = Passwords::Hash(password, {});
    store.Transaction({Accounts::lock}, [&] { Accounts::ChangePassword(store, email, hash); });
    return fmt::format("Signed out all devices. But a thief who was signed in can still pretend to be this player.\n"
                       "The new password of {} is {}\n",
                       email, password);
}

std::string Operator::Alerts() {
    std::string lines;
    store.Transaction({}, [&] {
        for (const Functions::Report& alert : Functions::NewestReports(store, Functions::alert, shownAlerts))
            lines += fmt::format("{:%F %T} {} {}\n", fmt::gmtime(static_cast<std::time_t>(alert.atMs / 1000)),
                                 alert.player.empty() ? "-" : alert.player, Printable(alert.text));
    });
    return lines.empty() ? "No alerts.\n" : lines;
}

} // namespace services::backend
