#include "game/core/bundles/BundleLoader.h"
#include "engine/assets/Assets.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "game/core/BuiltInContent.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/BundleCache.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/texts/StartText.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/content/ContentHost.h"
#include "tests/services/cloud/CloudGame.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace fs = std::filesystem;

namespace {

using Files = std::map<std::string, std::string>;

/// Can publish bundles in a temporary folder, and load them.
class BundleLoading : public testing::Test {
protected:
    void SetUp() override { services::ContentHost::Instance().folder = engine::Folders::Temporary(); }

    void Publish(const std::string& name, const Files& files, const std::string& settings = "") {
        const std::string bytes = ContentBundle::Pack(name, files);
        engine::WriteFile(Host() / name, bytes);
        hashes += fmt::format("{}\"{}\": \"{}\"", hashes.empty() ? "" : ",", name, ContentBundle::Hash(bytes));
        entries += fmt::format("{}{{\"name\": \"{}\", \"bundleUri\": \"file:{}\"{}}}", entries.empty() ? "" : ",", name,
                               name, settings);
    }
    BundleLoader& Begin(const std::string& mandatory = "") {
        engine::WriteFile(Host() / "manifest",
                          ContentBundle::Pack("manifest", {{"AssetBundleManifest.json", "{" + hashes + "}"}}));
        NbGameManager::settings.remoteAssetBundles =
            "{\"BuildType\": \"" + buildType +
            "\", \"AndroidBundles\": {\"manifest\": \"file:manifest\", \"version\": \"7\", \"bundles\": [" + entries +
            "]}}";
        auto* loader = engine::SceneObject::Create("Loader")->AddComponent<BundleLoader>();
        if (!mandatory.empty()) loader->SetBundleAsMandatory(mandatory);
        loader->Begin();
        return *loader;
    }
    static fs::path Host() { return services::ContentHost::Instance().folder; }
    void PlayWithCatalog(const std::string& published) {
        BuiltInContent::Open();
        services::ContentHost::Instance().folder = BuiltInContent::PackedFolder();
        NbGameManager::settings.remoteAssetBundles = published;
        engine::SceneObject::Create("Loader")->AddComponent<BundleLoader>()->Begin();
        PlayUntilReady();
    }
    void PlayUntilReady() { game.WaitUntil(&AssetManager::AssetBundlesReady, 300, "the bundles"); }
    /// Downloads a bundle that takes longer than an attempt waits. Another download would never arrive.
    void RetryAfter(double seconds) {
        Publish("data", {{"a.json", "late"}});
        Begin();
        auto& faults = services::ContentHost::Instance().faults;
        faults.delaySeconds = 90; // a large bundle on a slow connection
        game.WaitUntil([] { return NativeDialog::Current() != nullptr; }, 80, "the question");
        faults = {.silent = true};
        game.Wait(seconds);
        NativeDialog::PressYes();
        PlayUntilReady();
        EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "late");
    }

    GameDriver game;
    std::string hashes, entries, buildType = "Normal";
};

} // namespace

TEST_F(BundleLoading, RefetchesDamagedBundles) {
    Publish("data", {{"a.json", "sound"}});
    const std::string hash = hashes.substr(hashes.size() - 33, 32);
    BundleCache::Store("data", hash, "something else");
    BundleCache::Store("data", "0123", "an old version");
    Begin();
    PlayUntilReady();
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "sound");
    EXPECT_EQ(BundleCache::Versions("data"), std::vector<std::string>{hash});
    EXPECT_EQ(AssetManager::BundleVersion(), "7");
}

TEST_F(BundleLoading, ReportsFirstPriorityFirst) {
    std::string heard;
    AssetManager::onP1BundlesLoaded.Subscribe(&heard, std::function<void()>([&] { heard += "first "; }));
    AssetManager::onBundleLoadedByName.Subscribe(
        &heard, std::function<void(const std::string&)>([&](const std::string& name) { heard += name + " "; }));
    AssetManager::onAssetBundlesLoaded.Subscribe(&heard, std::function<void()>([&] { heard += "all"; }));
    Publish("popups", {}, ", \"loadPriority\": 2");
    Publish("data", {});
    Publish("emotes_ondemand", {}, ", \"isOnDemand\": true");
    Publish("avatars_ondemand", {}, ", \"isOnDemand\": true");
    const BundleCatalog& catalog = Begin("avatars").catalog;
    PlayUntilReady();
    EXPECT_EQ(heard, "first popups all");
    EXPECT_EQ(catalog.GetPriorityRange(), std::pair(0, 2));
    EXPECT_EQ(catalog.CountRemoteBundles("_ondemand"), 2);
    EXPECT_TRUE(catalog.HasRemoteBundle("emotes_p1"));
    EXPECT_FALSE(catalog.HasRemoteBundle("emote"));
    EXPECT_FALSE(AssetManager::HasLoadedBundle("emotes"));
    EXPECT_TRUE(AssetManager::HasLoadedBundle("avatars", true));
}

TEST_F(BundleLoading, AsksPlayerBeforeRetrying) {
    Publish("data", {{"a.json", "late"}});
    fs::rename(Host() / "data", Host() / "away");
    Begin();
    game.WaitUntil([] { return NativeDialog::Current() != nullptr; });
    EXPECT_EQ(NativeDialog::Current()->title, StartText("txtDownloadFailTitle", ""));
    game.Wait(60);
    fs::rename(Host() / "away", Host() / "data");
    NativeDialog::PressYes();
    PlayUntilReady();
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "late");
}

TEST_F(BundleLoading, RetryAwaitsRunningDownload) { RetryAfter(0); }
TEST_F(BundleLoading, KeepsLateDownloadForNextAttempt) { RetryAfter(40); }

TEST_F(BundleLoading, ContinuesAfterThreeFailures) {
    Publish("avatars", {});
    Publish("data", {});
    Publish("emotes", {{"EmoteDB.json", "{}"}});
    fs::remove(Host() / "avatars");
    fs::remove(Host() / "data");
    Begin();
    int asked = 0;
    game.WaitUntil(
        [&] {
            if (NativeDialog::Current() != nullptr && NativeDialog::Current()->yes == StartText("txtRetry", "")) {
                ++asked;
                NativeDialog::PressYes();
            }
            return AssetManager::AssetBundlesReady();
        },
        300);
    EXPECT_EQ(asked, 3);
    EXPECT_TRUE(AssetManager::LoadTextAsset(BundleType::Emotes, "EmoteDB")) << "the other bundles must still load";
    EXPECT_TRUE(AssetManager::LoadPlayerData()) << "the program has a copy";
    EXPECT_FALSE(AssetManager::BlockAllSaves);
}

TEST_F(BundleLoading, ReadsNoFileOutsideItsFolder) {
    engine::WriteFile(Host() / "data", "x");
    const auto canRead = [&](const std::string& address) {
        return bool(
            AnswerTo<std::string>(game, [&](auto done) { services::ContentHost::Instance().Get(address, done); }));
    };
    EXPECT_TRUE(canRead("file:data"));
    EXPECT_FALSE(canRead("file:" + (Host() / "data").string()));
    EXPECT_FALSE(canRead("file:../" + Host().filename().string() + "/data"));
}

TEST_F(BundleLoading, BrokenCatalogUsesBuiltInCopy) {
    game.ExpectError("The catalog of bundles can't be read");
    PlayWithCatalog("{\"AndroidBundles\": ");
    EXPECT_TRUE(AssetManager::HasLoadedBundle("data"));
}

TEST_F(BundleLoading, EmptyCatalogUsesBuiltInCopy) {
    PlayWithCatalog("{}");
    EXPECT_TRUE(AssetManager::HasLoadedBundle("data"));
}

TEST_F(BundleLoading, ExperimentReplacesAssets) {
    Publish("data", {{"players.json", "[1]"}, {"players_b.json", "[2]"}, {"sales.json", "[3]"}});
    Publish("databases", {{"TestAssets.json", R"({"activeTests": [
        {"experimentName": "none", "variant": 1, "assetPathToOverride": "Data/players.json", "overrideAsset": "data/sales"},
        {"experimentName": "none", "variant": 0, "assetPathToOverride": "Data/players.json", "overrideAsset": "data/players_b"}]})"}});
    buildType = "TestedCombined";
    Begin();
    PlayUntilReady();
    EXPECT_EQ(AssetManager::LoadPlayerData(), "[2]");
    EXPECT_EQ(AssetManager::LoadSaleData(), "[3]");
}

TEST_F(BundleLoading, FetchesFileOfPlayersVariant) {
    const std::string tested = ContentBundle::Pack("data", {{"a.json", "tested"}});
    engine::WriteFile(Host() / "data_b", tested);
    Publish("data", {{"a.json", "ordinary"}},
            fmt::format(R"(, "variantURIs": {{"shopTest_0": "file:data_b", "shopTest_1": "file:nowhere"}},
                             "variantHashes": {{"a_b_0": "x", "shopTest_1": "x", "shopTest_0": "{}"}})",
                        ContentBundle::Hash(tested)));
    buildType = "TestedSeparate";
    Begin();
    PlayUntilReady();
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "tested");
}

TEST_F(BundleLoading, KeepsOlderVersionWithRequiredAsset) {
    const std::string older = ContentBundle::Pack("data", {{"players.json", "[1]"}});
    BundleCache::Store("data", ContentBundle::Hash(older), older);
    Publish("data", {{"a.json", "new"}}, ", \"requiredAsset\": \"players\"");
    Begin();
    PlayUntilReady();
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "players"), "[1]");
}

TEST_F(BundleLoading, StartsOfflineFromCache) {
    Publish("data", {{"a.json", "kept"}});
    Publish("emotes", {{"b.json", "kept"}}, ", \"loadPriority\": 1");
    Begin();
    PlayUntilReady();
    for (const char* name : {"data", "emotes"}) AssetManager::UnloadAssetBundle(name);
    const std::string hash = BundleCache::Versions("emotes").at(0);
    BundleCache::Store("emotes", hash, "damaged");
    fs::remove_all(Host());

    NbGameManager::IsOfflineMode = true;
    Begin();
    game.PlayFrames(3);
    EXPECT_EQ(NativeDialog::Current(), nullptr);
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "kept");
    EXPECT_FALSE(AssetManager::GetAssetBundle("emotes"));
}

TEST_F(BundleLoading, LoadsOnDemandBundleOnceForAll) {
    Publish("data", {});
    Publish("emotes_ondemand", {{"EmoteDB.json", "{}"}}, ", \"isOnDemand\": true");
    BundleLoader& loader = Begin();
    std::string answers;
    const auto tell = [&](bool loaded) { answers += loaded ? "y" : "n"; };
    game.ExpectError("emotes_ondemand can't be loaded now");
    loader.TryLoadOnDemandBundle("emotes", tell);
    PlayUntilReady();
    EXPECT_TRUE(loader.OnDemandUpdateAvailable("emotes"));
    loader.TryLoadOnDemandBundle("emotes", tell);
    loader.TryLoadOnDemandBundle("emotes_p1", tell);
    game.PlayFrames(5);
    loader.TryLoadOnDemandBundle("emotes", tell);
    EXPECT_EQ(answers, "nyyy");
    EXPECT_TRUE(AssetManager::LoadTextAsset(BundleType::Emotes, "EmoteDB"));
}

TEST_F(BundleLoading, FetchesFontOfChosenLanguage) {
    BuiltInContent::Open();
    services::ContentHost::Instance().folder = engine::Folders::Temporary();
    Publish("localization", {{"strings-FR.xml", R"(<strings><string name="txtYes" text="Oui"/></strings>)"},
                             {"LocalizationSettings.json", R"({"localizedLanguages": [{"languageCode": "EN"},
                                 {"languageCode": "FR", "assetBundleName": "french", "fontAssetName": "Letters"}]})"}});
    Publish("french_ondemand", {{"Letters.ttf", engine::Assets::Read("resources/UI/Fonts/Baloo2-SemiBold.ttf")}},
            ", \"isOnDemand\": true");
    Begin();
    PlayUntilReady();
    const auto font = [] { return LocalizationManager::CurrentLanguage().fontAsset; };
    EXPECT_EQ(font(), "");
    LocalizationManager::RequestLanguageBundle("FR");
    game.WaitUntil([&] { return !font().empty(); });
    EXPECT_EQ(font(), "Bundles/french_ondemand/Letters.ttf");
    EXPECT_EQ(LocalizationManager::GetTextWithTag("txtYes"), "Oui");

    for (const bool isOffline : {false, true}) {
        NbGameManager::IsOfflineMode = isOffline;
        for (const char* name : {"localization", "french_ondemand"}) AssetManager::UnloadAssetBundle(name);
        LocalizationManager::Initialize();
        ASSERT_NE(font(), "Bundles/french_ondemand/Letters.ttf");
        Begin();
        game.WaitUntil([&] { return !font().empty(); });
        EXPECT_EQ(font(), "Bundles/french_ondemand/Letters.ttf") << isOffline;
    }
}

namespace {

/// Hides the program's own copies of two catalogs: their names are listed, but there are no files behind them.
class LostFiles : public engine::AssetSource {
public:
    bool Has(const std::string&) const override { return false; }
    std::optional<std::string> Read(const std::string&) const override { return std::nullopt; }
    std::vector<std::string> List() const override {
        return {"resources/Data/players.0", "resources/Data/inventory.0"};
    }
};

} // namespace

TEST(RequiredContent, MissingCatalogEndsGame) {
    GameDriver game;
    engine::Assets::Add(std::make_shared<LostFiles>());
    game.ExpectError("Required asset players");
    game.ExpectError("Required asset inventory");
    EXPECT_FALSE(AssetManager::LoadPlayerData());
    EXPECT_FALSE(AssetManager::LoadInventoryData());
    EXPECT_TRUE(AssetManager::BlockAllSaves);
    ASSERT_NE(NativeDialog::Current(), nullptr);
    EXPECT_EQ(NativeDialog::Current()->title, StartText("CriticalErrorTitle", ""));
    NativeDialog::PressYes();
    EXPECT_EQ(NativeDialog::Current(), nullptr) << "the player is told once";
    EXPECT_TRUE(engine::Loop::IsQuitting());
}
