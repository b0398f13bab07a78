// A build step that makes the game read every catalog that it ships. Reports unknown keys, and values that the game
// can't read. Every `Catalog` registers itself, and can have checks of its own.

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/JsonAudit.h"
#include "engine/window/Window.h"
#include "game/battle/looks/theme/VisualTheme.h"
#include "game/battle/units/databases/Ability_DB.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/DamageTable.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/databases/ShootObject_DB.h"
#include "game/battle/units/databases/TrapObject_DB.h"
#include "game/battle/waves/WaveTables.h"
#include "game/battle/waves/bosses/BossArenaInfo.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/bundles/CatalogSource.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/exchange/ExchangeSettings.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/opponents/planner/Strategies.h"
#include "game/opponents/rating/EloRankings.h"
#include "game/persistence/record/UserDataInfo.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/testers/profiles/TestProfiles.h"
#include "tests/support/MatchDriver.h"

#include <cstring>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <unistd.h>

using engine::Assets;
using engine::JsonAudit::Findings;
using namespace TDCore;

namespace {

/// Returns false for files that aren't catalogs, and for copies of what is in the bundles.
bool IsCatalog(const std::string& path) {
    // These are compared as prefixes, so an entry that ends in a slash excludes a whole folder,
    // and "test" excludes each path that begins with it.
    for (const char* other :
         {"bundles/catalog.json", "deployment.json", "published-settings.json", "resources/AssetBundles.json",
          "resources/Data/", "resources/Bundles/", "resources/UserProfiles/", "test"})
        if (path.starts_with(other)) return false;
    return path.ends_with(".json");
}

/// Checks the exchange's settings, which are a published setting instead of a file.
std::vector<std::string> ExchangeMistakes() {
    CatalogCheck check;
    // An empty setting has nothing to parse and gives no mistakes.
    if (const std::string& text = NbGameManager::settings.exchangeSettings; !text.empty()) {
        const auto settings = engine::FromJson<ExchangeSettingsCatalog>(text);
        settings.Check(check);
        settings.Audit(check);
    }
    return check.mistakes;
}

/// Returns the paths of all catalogs in the bundles that contain this reward.
std::vector<std::string> FilesThatGive(const std::string& kind, int id) {
    // The index is built once, on the first call, because it parses each bundle catalog that
    // mentions a reward. Later calls only look up a key. A file that gives the same reward twice
    // is listed twice.
    static const auto rewards = [] {
        std::multimap<std::string, std::string> found;
        for (const std::string& path : Assets::List("bundles/")) {
            const std::string text = IsCatalog(path) ? Assets::Read(path) : "";
            if (text.find("rewardType") == text.npos) continue;
            std::ignore =
                nlohmann::json::parse(text, [&](int, nlohmann::json::parse_event_t event, nlohmann::json& row) {
                    // The parser reports each object when it's complete, so rewards are found at
                    // any depth. The key joins the dumped type and id, quotes included: an avatar
                    // with the id "12" becomes "Avatar""12". An id that is stored as a number has
                    // no quotes and so isn't found.
                    if (event == nlohmann::json::parse_event_t::object_end && row.contains("rewardType"))
                        found.emplace(row["rewardType"].dump() + row.value("rewardId", nlohmann::json()).dump(), path);
                    return true;
                });
        }
        return found;
    }();
    std::vector<std::string> files;
    for (auto [each, end] = rewards.equal_range(fmt::format(R"("{}""{}")", kind, id)); each != end; ++each)
        files.push_back(each->second);
    return files;
}

/// Checks that the hint on how to get a locked avatar or emote is true.
void CheckHint(CatalogCheck& check, const std::string& kind, const Cosmetic& cosmetic, bool isForSale) {
    using enum UnlockConditions;
    // The source is told from the path alone. What is neither a trophy reward nor a battle pass
    // counts as a special event.
    const auto sourceOf = [](const std::string& path) {
        return path.find("trophyRewards") != path.npos ? TrophyRoad
               : path.find("BattlePass_") != path.npos ? BattlePass
                                                       : SpecialEvent;
    };
    const UnlockConditions hint = cosmetic.unlockCondition.kind;
    // Only four kinds of hint can be checked against the content. Any other hint is accepted as it
    // is.
    const bool isTrue = hint == BuyInShop ? isForSale
                        : hint == TrophyRoad || hint == BattlePass || hint == SpecialEvent
                            ? std::ranges::count(FilesThatGive(kind, cosmetic.id), hint, sourceOf) > 0
                            : true;
    check.That(isTrue, "{} {}: the hint says that it comes from {}, but it doesn't", kind, cosmetic.id,
               engine::NameOf(hint));

    // Collects the numbers in the names of the passes that contain the cosmetic: `atoi` stops at
    // the first character that isn't a digit, so "BattlePass_7.json" gives 7.
    std::set<int> months;
    for (const std::string& path : FilesThatGive(kind, cosmetic.id))
        if (const std::size_t mark = path.find("BattlePass_"); mark != path.npos)
            months.insert(std::atoi(path.c_str() + mark + std::strlen("BattlePass_")));
    const std::vector<int>& promised = cosmetic.unlockCondition.battlePassMonths;
    // Both sides are compared as sets, so order and repetition don't matter, but a missing month
    // is as wrong as an extra one. Cosmetics with another hint skip this, even if a pass contains
    // them.
    check.That(hint != BattlePass || months == std::set<int>(promised.begin(), promised.end()),
               "{} {}: the hint names other months than the passes that contain it", kind, cosmetic.id);
}

// Splits the list at white space, so a name can't contain a space. Words that occur twice are kept
// once.
std::set<std::string> WordsOf(const std::string& list) {
    std::istringstream text(Assets::Read("resources/Names/" + list + ".txt"));
    return {std::istream_iterator<std::string>(text), {}};
}

std::vector<std::string> SocialMistakes() {
    CatalogCheck check;
    // Takes a pointer to the member to search, so the same test serves avatars and emotes.
    const auto isSold = [](std::vector<int> IAPItem::*goods, int id) {
        return std::ranges::any_of(IAPCatalog::Items(),
                                   [&](const IAPItem& item) { return std::ranges::count(item.*goods, id) > 0; });
    };
    for (const AvatarCosmetic& avatar : CosmeticResources::AvatarDB())
        CheckHint(check, "Avatar", avatar, isSold(&IAPItem::avatars, avatar.id));
    // Emotes have a second way to be for sale: the daily shop.
    for (const EmoteCosmetic& emote : CosmeticResources::EmoteDB())
        CheckHint(check, "Emote", emote, emote.showInDailyShop || isSold(&IAPItem::emotes, emote.id));
    for (const std::string& name : NbGameManager::settings.leaderboardBotNames)
        check.That(NameGenerator::CanBeBotName(name),
                   "players can't befriend the leaderboard bot {}, because bots don't have such names", name);
    // Players can't have a bot's name, so first names must stay free.
    const auto isFirstName = [](const std::string& name) {
        // The first letter is skipped, and the rest must be lower case: "Anna" counts as a first
        // name, but "DarkAnna" and "Anna7" don't. The words come from a stream and so are never
        // empty, which `substr(1)` needs. `islower` needs the unsigned type for bytes above 127.
        return std::ranges::all_of(name.substr(1), [](unsigned char letter) { return std::islower(letter); });
    };
    // Leaderboard bots are exempt: their names may be first names.
    for (const std::string& name : WordsOf("bot-names"))
        check.That(!isFirstName(name) || std::ranges::count(NbGameManager::settings.leaderboardBotNames, name) > 0,
                   "players can't be called {}, because a bot is", name);
    // A name that is suggested to a player mustn't be one that the game considers a bot's.
    for (const std::string list : {"adjectives", "nouns"}) {
        const std::set<std::string> bots = WordsOf("bot-" + list);
        for (const std::string& word : WordsOf(list))
            check.That(!bots.contains(word), "the word {} is in the name lists of both players and bots", word);
    }
    return check.mistakes;
}

/// Most of these files aren't read through a `Catalog`.
void ReadTheRest(MatchDriver& match) {
    // The results of these calls are dropped. They are made so that the game parses the files
    // while `Check` listens; a catalog that nothing reads is reported as a mistake by
    // `Check::Close`. So a new file that no other step reads needs a call here.
    engine::Window::ReadPixels();
    DynamicDifficulty::EloRankings::Instance();

    for (const MatchType type : {MatchType::New, MatchType::Coop})
        TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(type);
    Strategies::Of(0);

    Ability_DB::GetList(), Creep_DB::GetList(), Effect_DB::GetList(), ShootObject_DB::GetList(),
        TrapObject_DB::GetList();
    Perk_DB::GetList();
    LevelPerk_DB::GetList(false);
    BossArenaInfo::AllBossGates();
    DamageTable::GetAllArmorType();
    WaveTables::Load(WaveTables::firstArenaOfSecondTable, false);
    match.Start(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    match.PlayIntro();
    // Reads each theme directly, so that the check doesn't depend on which theme the match above
    // has used.
    for (const std::string& path : Assets::List("bundles/gameboard/EnvironmentTheme_"))
        engine::FromJson<VisualTheme>(Assets::Read(path));
    // These matches are only started, not played, for what the game reads at the start of such an
    // event.
    for (const EventID event : {EventID::MergeBonus, EventID::MoveTowers, EventID::TrapMatch}) {
        MatchDescription duel = MatchDriver::Duel();
        duel.type = MatchType::SpecialEvent;
        duel.eventId = event;
        match.Start(duel);
    }
}

/// Returns whether a field may be unused.
bool MayBeLeft(const std::string& path, const std::string& place) {
    static const std::multimap<std::string, std::string> fields{
        {"PVPWaveData", "waveIdx"},   {"PVPWaveData2", "waveIdx"}, {"CoopWaveData", "waveIdx"},
        {"cardPools", "type"},        {"cardPools", "rarity"},     {"inventory", "UseNativeScrollRect"},
        {"inventoryUpgrade", "type"}, {"sounds", "playOnAwake"},   {"sounds", "audioBridge"}};
    // Exceptions are found by the file's name without folder and extension. The slash in front of
    // both texts makes the last part of the place match as a whole: "waves/3/waveIdx" and a bare
    // "waveIdx" fit the field "waveIdx", but "waves/oldwaveIdx" doesn't.
    const auto [first, last] = fields.equal_range(std::filesystem::path(path).stem());
    return std::any_of(first, last, [&](const auto& field) { return ("/" + place).ends_with("/" + field.second); });
}

// Compares what should be read with what has been read. `Expect` registers a file's text, `Hear`
// records how a reader got on with it, and `Close` reports what is left. A file must be expected
// before it's read, because `Hear` ignores texts that it doesn't know, and `Close` must come after
// the last read.
class Check {
public:
    // A set, so a mistake that is found several times is reported once, and the report is sorted.
    std::set<std::string> mistakes;

    void Note(std::string mistake) {
        const std::lock_guard lock(mutex);
        mistakes.insert(std::move(mistake));
    }
    void Expect(const std::string& path, std::string text) {
        const std::lock_guard lock(mutex);
        files.push_back({path, std::move(text)});
    }

    /// Several readers may share a file, so a key only counts as unread if none of them has used it.
    void Hear(std::string_view text, const Findings& findings) {
        const std::lock_guard lock(mutex);
        for (File& file : files) {
            // The audit passes only the text, not a path, so files are recognized by their whole
            // content. Files with the same content share their findings.
            if (file.text != text) continue;
            if (!findings.failedAt.empty()) Note(fmt::format("{}: {}: can't be read", file.path, findings.failedAt));
            // The first reader sets the list, and later readers can only shorten it. If one leaves
            // a and b unread and the next leaves b and c, only b remains: the first has used c,
            // and the second a.
            if (!file.unread) file.unread = findings.unread;
            else
                std::erase_if(*file.unread,
                              [&](const std::string& key) { return std::ranges::count(findings.unread, key) == 0; });
        }
    }

    void Close() {
        const std::lock_guard lock(mutex);
        for (const File& file : files) {
            // A list that is still unset means that no reader was heard. An empty list means that
            // each key was used.
            if (!file.unread) Note(file.path + ": invalid JSON, or nothing in tools/check-content reads it");
            for (const std::string& key : file.unread.value_or(std::vector<std::string>()))
                if (!MayBeLeft(file.path, key)) Note(fmt::format("{}: {}: no such field", file.path, key));
        }
    }

private:
    struct File {
        std::string path, text;
        std::optional<std::vector<std::string>> unread; ///< Unset until the file has been read.
    };
    std::vector<File> files;
    // It's recursive because `Hear` and `Close` hold it while they call `Note`, which locks it
    // again.
    std::recursive_mutex mutex; // the log can call `Note` on any thread
};

void ReadTestProfiles(Check& check) {
    for (const std::filesystem::path path : Assets::List("resources/UserProfiles/")) {
        // Each account's folder is found by its save file, so it's handled once. The folder's name
        // is the account's number, and the folder above it names the profile.
        if (path.filename() != FileTypes::FileName(FileType::Save)) continue;
        const std::filesystem::path account = path.parent_path();
        auto texts = TestProfiles::ReadFiles(account.parent_path().filename(), std::stoi(account.filename()));
        // `IsCatalog` leaves these files out, so they are registered here. This must happen before
        // the two reads below, and with the very texts that are passed to them, or `Hear` wouldn't
        // recognize them.
        for (const FileType file : {FileType::Save, FileType::Inventory})
            check.Expect(account / FileTypes::FileName(file), texts[file]);
        engine::FromJson<UserDataInfo>(texts[FileType::Save]).Repair();
        engine::FromJson<PlayerInfoDynamicCatalog>(texts[FileType::Inventory]);
    }
}

/// Reports records with the same id, because the game only ever finds the first of them.
template <class Database> void CheckIds(Check& check) {
    std::set<int> ids;
    // `insert` returns false in `second` if the id was there already.
    for (const int id : Database::GetPrefabIDList())
        if (!ids.insert(id).second) check.Note(fmt::format("{}: two records have the id {}", Database::path, id));
}

/// Reports stats that an effect names but can't change, because they would do nothing in a match.
void CheckStatsOfEffects(Check& check) {
    const std::string path = std::string("resources/") + Effect_DB::path + ".json";
    const auto counts = [](const std::string& stat) {
        for (const char* other : {"speedReduceCap", "damageType"}) // other stats use these two
            if (stat == other) return true;
        // Finds out by trial whether a stat counts: it reads a `Stats` in which only this one is
        // set to 7, then looks for the 7 among the stats that effects sum up. So no second list of
        // names is needed, but no summed stat may have 7 as its default.
        const auto changed = engine::FromJson<Stats>(nlohmann::json{{stat, 7}}.dump());
        return std::ranges::any_of(statsSummedByEffects, [&](Stat each) { return changed.*each == 7; });
    };
    const auto records = nlohmann::json::parse(Assets::Read(path));
    // `at` throws if a record lacks one of these keys. `main` then reports the exception as a
    // mistake.
    for (const auto& effect : records.at(Effect_DB::list))
        for (const auto& [stat, value] : effect.at("stats").items())
            if (!counts(stat))
                check.Note(fmt::format("{}: {}: effects can't change {}", effect.at("source").get<std::string>(),
                                       effect.at("name").get<std::string>(), stat));
}

} // namespace

int main() {
    // Only report mistakes, not the game's log.
    std::FILE* report = fdopen(dup(STDERR_FILENO), "w");
    if (!std::freopen("/dev/null", "w", stdout) || !std::freopen("/dev/null", "w", stderr)) return 2;

    Check check;
    // The listeners are set before the driver exists, so that they also hear what happens while
    // it's created. They refer to `check`, which is declared before the driver and so outlives it.
    GameDriver::ReportFailuresTo([&](const std::string& failure) { check.Note(failure); });
    engine::Log::ListenOnAnyThread([&](engine::Log::Kind, const std::string& text, const std::string&) {
        const bool isUnknownClass =
            text.find(": unknown component ") != text.npos || text.starts_with("Unknown card skill");
        if (isUnknownClass) check.Note(text); // the game itself only logs a warning
    });
    engine::JsonAudit::Listen([&](std::string_view text, const Findings& findings) { check.Hear(text, findings); });
    try {
        MatchDriver match;
        // All catalogs are registered before `StartGame`, because the game may read some of them
        // as it starts.
        for (const std::string& path : Assets::List(""))
            if (IsCatalog(path)) check.Expect(path, Assets::Read(path));
        // `IsCatalog` excludes this file, so unknown keys in it aren't reported. Only its syntax
        // is checked here.
        if (!nlohmann::json::accept(Assets::Read("published-settings.json")))
            check.Note("published-settings.json: invalid JSON");
        match.game.StartGame();
        for (std::string& mistake : CatalogSource::CheckAllShipped()) check.Note(std::move(mistake));
        ReadTestProfiles(check);
        for (const std::string& mistake : ExchangeMistakes()) check.Note("ExchangeSettings: " + mistake);
        for (std::string& mistake : SocialMistakes()) check.Note(std::move(mistake));
        ReadTheRest(match);
        CheckIds<Creep_DB>(check), CheckIds<Perk_DB>(check), CheckIds<Ability_DB>(check), CheckIds<Effect_DB>(check);
        CheckStatsOfEffects(check);
        // Only reached if nothing has thrown. After an exception, the files that weren't reached
        // yet would all be reported as unread and hide the real cause.
        check.Close();
    } catch (const std::exception& error) {
        check.Note(error.what());
    }
    // Any mistake gives exit code 1, which makes the build step fail. Code 2 means that the output
    // couldn't be redirected.
    for (const std::string& mistake : check.mistakes) fmt::print(report, "error: {}\n", mistake);
    return check.mistakes.empty() ? 0 : 1;
}
