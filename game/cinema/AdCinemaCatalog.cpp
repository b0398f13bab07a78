/*
 * Interprets the cinema's data: which theme a day has, which path is drawn, and what each item of
 * a path means. Items stay text until `CinemaPath::Entry` parses them, and the checks call the
 * same method, so they see what the player would get. `Check` tests the data by itself, such as
 * ids, weights and readable items. `Audit` compares it with the card pools, arenas and chests.
 */
#include "game/cinema/AdCinemaCatalog.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/cinema/CinemaPrize.h"
#include "game/core/bundles/Catalog.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/Chests.h"

#include <set>

namespace {

Catalog<AdCinemaCatalog> cinemaCatalog("data/adCinema", &AssetManager::LoadCinemaData);

// The whole text must be a number, apart from spaces around it. " 12 " gives 12, while "12a", an
// empty text or a number too large for an int gives `otherwise`.
int NumberOr(std::string_view text, int otherwise) {
    int number = 0;
    text = engine::text::Trim(text);
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end() ? number : otherwise;
}

bool PoolHasCard(const CardPool& pool, const std::string& rarity, int arena) {
    return std::ranges::any_of(Inventory::Instance()->playerInfoStatic, [&](const PlayerInfoStatic* card) {
        const auto listed = std::ranges::find(pool.cards, card->id, &CardPoolItem::infoStaticId);
        // A card that the pool doesn't list has the default weight. A default of 0 thus limits the
        // pool to its listed cards, and a listed weight of 0 excludes a card.
        const float weight = listed != pool.cards.end() ? listed->weight : pool.defaultWeight;
        return card->rarity == rarity && weight > 0 && !card->NonDiscoverable() &&
               (pool.ignoreArena || card->Arena() <= arena);
    });
}

} // namespace

void CinemaPath::Describe(engine::Fields& f) {
    f("path_uid", uid)("path_weight", weight)("cardpool", cardPool);
    // Each item has its own key, so a greater `length` also needs more names here; the missing
    // ones would be null.
    constexpr const char* names[length] = {"item_1", "item_2", "item_3", "item_4", "item_5",
                                           "item_6", "item_7", "item_8", "item_9"};
    for (std::size_t i = 0; i < tokens.size(); ++i) f(names[i], tokens[i]);
}

// An item has the form "type:value", and "X" is short for a strike. For a counted type, the value
// 50 gives the amount 50, and a missing or unreadable value gives 1. An index outside the path
// throws.
CinemaEntry CinemaPath::Entry(int index) const {
    const auto parts = engine::text::Split(tokens.at(static_cast<std::size_t>(index)), ':');
    const std::string_view type = engine::text::Trim(parts.empty() ? "" : parts[0]);
    const std::string_view value = engine::text::Trim(parts.size() > 1 ? parts[1] : "");
    CinemaEntry entry{
        .Type = std::string(type == "X" ? CinemaPrize::strike : type), .PathUid = uid, .PathIndex = index};
    if (CinemaPrize::IsChest(entry)) entry.Id = value;
    else if (CinemaPrize::IsCounted(entry)) entry.Amount = NumberOr(value, 1);
    return entry;
}

void AdCinemaCatalog::Theme::Describe(engine::Fields& f) { f("reveal_cost", revealCost)("Cinema", paths); }

void AdCinemaCatalog::Describe(engine::Fields& f) {
    f("cinema_enabled", cinemaEnabled)("cinama_min_trophies", cinemaMinTrophies);
    f("require_completion_to_refresh", requireCompletionToRefresh);
    f("refresh_days_nonpayer", refreshDaysNonpayer)("refresh_days_payer", refreshDaysPayer);
    f("refresh_count_nonpayer", refreshCountNonpayer)("refresh_count_payer", refreshCountPayer);
    f("cycle_start", cycleStart)("theme_cycle_payer", themeCyclePayer)("theme_cycle_nonpayer", themeCycleNonpayer);
    // The positions must match the values of `CinemaTheme`, since paths are looked up by theme.
    // Position 0 has no key.
    f("GenericTheme", themes[1])("AttackTheme", themes[2])("EconomyTheme", themes[3])("SupportTheme", themes[4]);
}

const AdCinemaCatalog& AdCinemaCatalog::Current() { return cinemaCatalog.Get(); }

// ---------------------------------------------------------------- paths

const CinemaPath* AdCinemaCatalog::GetPathByUid(int uid, CinemaTheme theme) const {
    const auto& paths = ThemeOf(theme).paths;
    const auto found = std::ranges::find(paths, uid, &CinemaPath::uid);
    // Points into the catalog's own list, so the result is valid only as long as that data is.
    return found != paths.end() ? &*found : nullptr;
}

int AdCinemaCatalog::GetRandomNewPath(CinemaTheme theme) const {
    const auto& paths = ThemeOf(theme).paths;
    // Without paths there is nothing to draw, and `Range(1, 0)` would have no valid result.
    if (paths.empty()) return 0;
    int total = 0;
    for (const CinemaPath& path : paths) total += path.weight;
    // A path's chance is its share of the total weight. With the weights 1 and 3, a point of 1
    // picks the first path, and 2 to 4 pick the second: 2 - 1 leaves 1, and 1 - 3 is below 0. This
    // needs weights of at least 1, which `Check` verifies.
    int point = engine::Random::Decoration().Range(1, total);
    for (const CinemaPath& path : paths)
        if ((point -= path.weight) <= 0) return path.uid;
    return paths.back().uid;
}

// ---------------------------------------------------------------- days

engine::DateTime AdCinemaCatalog::CycleStart() const {
    std::array numbers{2024, 1, 29, 5, 0, 0};
    // Captures `numbers` by reference, so the first call builds the default date and the later one
    // uses the parsed numbers.
    const auto date = [&] { return std::apply(&engine::DateTime::Of, numbers); };
    const engine::DateTime byDefault = date();
    const auto parts = engine::text::Split(cycleStart, ',');
    // Parts that are missing keep their default, so "2025,3,1" means 1 March 2025 at 05:00. Parts
    // that can't be read become 0, and if no valid date results, the whole default applies.
    for (std::size_t i = 0; i < std::min(parts.size(), numbers.size()); ++i) numbers[i] = NumberOr(parts[i], 0);
    try {
        return date();
    } catch (const std::out_of_range&) {
        return byDefault;
    }
}

int AdCinemaCatalog::DaysSinceStart(engine::DateTime now) const {
    // Counts whole periods of 24 hours, so the theme changes at the time of day of the cycle's
    // start and not at midnight. Times before the start count as day 0, which keeps the index in
    // `GetThemeCycleIndex` from going negative.
    return std::max(0, static_cast<int>((now.ticks - CycleStart().ticks) / engine::Clock::ticksPerDay));
}

CinemaTheme AdCinemaCatalog::GetThemeCycleIndex(engine::DateTime now, bool isPayer) const {
    const std::vector<int>& cycle = isPayer ? themeCyclePayer : themeCycleNonpayer;
    if (cycle.empty()) return CinemaTheme::None;
    // The cycle repeats: with the themes 1, 2, 3, day 4 has the index 4 % 3 = 1 and so theme 2.
    return static_cast<CinemaTheme>(cycle[static_cast<std::size_t>(DaysSinceStart(now)) % cycle.size()]);
}

// ---------------------------------------------------------------- checks

void AdCinemaCatalog::Check(CatalogCheck& check) const {
    for (const auto* cycle : {&themeCyclePayer, &themeCycleNonpayer}) {
        check.That(!cycle->empty(), "a theme cycle is empty");
        // The theme's paths are looked up only if the first check succeeds, because another number
        // has no place in `themes`.
        for (const int theme : *cycle)
            if (check.That(theme >= 1 && theme <= 4, "there is no theme {}", theme))
                check.That(!ThemeOf(static_cast<CinemaTheme>(theme)).paths.empty(), "theme {} has no path", theme);
    }
    // Shared by all themes, so an id must be unique in the whole catalog and not just within its
    // theme.
    std::set<int> uids;
    for (const Theme& theme : themes) {
        check.That(theme.revealCost >= 0, "a reveal_cost is below 0");
        for (const CinemaPath& path : theme.paths) {
            check.That(uids.insert(path.uid).second, "two paths have the id {}", path.uid);
            check.That(path.weight >= 1 && path.weight <= 1'000'000, "path {} has the weight {}", path.uid,
                       path.weight);
            for (int i = 0; i < CinemaPath::length; ++i)
                check.That(CinemaPrize::IsStrike(path.Entry(i)) || CinemaPrize::LineOf(path.Entry(i)),
                           "item_{} of path {} can't be read", i + 1, path.uid);
        }
    }
}

void AdCinemaCatalog::Audit(CatalogCheck& check) const {
    for (const Theme& theme : themes)
        for (const CinemaPath& path : theme.paths) AuditPath(path, theme.revealCost, check);
}

void AdCinemaCatalog::AuditPath(const CinemaPath& path, int revealCost, CatalogCheck& check) const {
    const CardPool* pool = CardPools::GetPool(path.cardPool);
    // The name is compared as well, so that a pool returned under another name doesn't count as a
    // match.
    if (!check.That(pool != nullptr && pool->name == path.cardPool, "path {} names an unknown pool", path.uid)) return;
    // The lowest arena in which the cinema appears is the strictest test: higher arenas only add
    // cards to a pool.
    const int firstArena = ArenaCatalog::Current().GetCurrentArenaLevel(static_cast<int>(cinemaMinTrophies));
    int strikes = 0, gems = 0;
    for (int i = 0; i < CinemaPath::length; ++i) {
        const auto line = CinemaPrize::LineOf(path.Entry(i));
        if (!line) ++strikes;
        else if (line->Is("Gems")) gems += line->amount;
        else if (line->Is("Chest"))
            check.That(CinemaPrize::ChestOf(*line) != nullptr, "path {}: there is no {}", path.uid, line->rewardId);
        else if (line->Is("Card"))
            check.That(PoolHasCard(*pool, line->rewardId, firstArena), "path {}: {} has no {} card in arena {}",
                       path.uid, pool->name, line->rewardId, firstArena);
    }
    // Matches `heartCount`: the third strike is what ends a path before its last entry.
    check.That(strikes == 3, "path {} has {} strikes instead of three", path.uid, strikes);
    // Otherwise, buying the reveal would cost nothing in the end. At a price of 100, prizes of 60
    // and 40 gems already fail.
    check.That(gems < revealCost, "the gems of path {} pay for opening it", path.uid);
}
