/*
 * Feeds catalogs with good and broken JSON and checks which rows the game gets to see. PublishData
 * packs the files into the "data" bundle and then announces the load, after which the game's
 * lookups answer from the new content or from the built-in copy. Fruit is a tiny row type for
 * trying out the check of shipped files.
 */
#include "game/core/bundles/Catalog.h"

#include "game/battle/waves/WaveTables.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/Chests.h"
#include "tests/support/GameDriver.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

namespace {

void PublishData(const std::map<std::string, std::string>& files) {
    LoadedBundles::Add("data", ContentBundle::Open(ContentBundle::Pack("data", files)));
    AssetManager::onAssetBundlesLoaded();
}

struct Fruit {
    int apples = 0;
    void Describe(engine::Fields& f) { f("apples", apples); }
    void Check(CatalogCheck& check) const { check.That(apples > 0, "no apples"); }
    void Audit(CatalogCheck& check) const { check.That(apples < 10, "{} apples", apples); }
};

} // namespace

TEST(Catalogs, BrokenUpdateUsesBuiltInCopy) {
    GameDriver game;
    // The four texts are cut off, lack the lists, hold numbers instead of lists, or parse well but
    // carry too little; each catalog must turn down each of them.
    for (const char* broken :
         {R"({"arena": [{"id": 0}, {"i)", "{}", R"({"arena": 3, "chestsData": 3})",
          R"({"arena": [], "chestsData": [{"chestType": 1}], "pvpWaveData": [{"creepCount": 5}]})"}) {
        PublishData({{"arena.json", broken}, {"chestsNew.json", broken}, {"PVPWaveData.json", broken}});
        EXPECT_GT(ArenaCatalog::Current().arena.size(), 10u) << broken;
        EXPECT_NE(Chests::GetChestInfo(Chests::ChestType::GoldChest), nullptr) << broken;
        EXPECT_GT(TDCore::WaveTables::Load(0, false).pvpWaveData.at(0).waveLength, 0) << broken;
    }
}

TEST(Catalogs, RowsSurviveNewContent) {
    GameDriver game;
    PublishData({{"arena.json", R"({"arena": [{"name": "The yard behind the old mill"}]})"}});
    // A reference into the first catalog, whose rows have to stay alive after the second one
    // replaces it.
    const ArenaInfo& kept = ArenaCatalog::Current().arena.front();
    PublishData({{"arena.json", R"({"arena": [{"name": "The meadow before the new mill"}]})"}});
    EXPECT_EQ(ArenaCatalog::Current().arena.front().name, "The meadow before the new mill");
    EXPECT_EQ(kept.name, "The yard behind the old mill");
}

TEST(Catalogs, BuildChecksEveryShippedFile) {
    GameDriver game;
    game.StartGame();
    const Catalog<Fruit> baskets(
        "data/fruit", +[](int) { return AssetManager::Text(); });
    // Missing apples stay 0 and fail Check, 5 passes both methods, and 50 passes Check but fails
    // Audit.
    TextAssets::Add({{"bundles/data/fruit1.json", "{}"},
                     {"bundles/data/fruit2.json", R"({"apples": 5})"},
                     {"bundles/data/fruit3.json", R"({"apples": 50})"}});
    EXPECT_EQ(CatalogSource::CheckAllShipped(),
              (std::vector<std::string>{"bundles/data/fruit1.json: no apples", "bundles/data/fruit3.json: 50 apples"}));
}
