/*
 * Packs files into bundles in memory and reads them back, whole or damaged, then checks which
 * loaded bundle AssetManager picks for a name. Assets are looked up without their extension. Load
 * registers a freshly packed bundle under its name, so the last test can add competitors step by
 * step.
 */
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/LoadedBundles.h"

#include <gtest/gtest.h>

namespace {
void Load(const std::string& name, const std::map<std::string, std::string>& files) {
    LoadedBundles::Add(name, ContentBundle::Open(ContentBundle::Pack(name, files)));
}
} // namespace

TEST(ContentBundles, RoundTripFiles) {
    const std::map<std::string, std::string> files = {{"players.json", std::string(100'000, 'x')}, {"empty.txt", ""}};
    const std::string bytes = ContentBundle::Pack("data", files);
    EXPECT_LT(bytes.size(), 1000u);
    EXPECT_EQ(ContentBundle::Hash(bytes), ContentBundle::Hash(ContentBundle::Pack("data", files)));
    const auto bundle = ContentBundle::Open(bytes);
    EXPECT_EQ(bundle->Read("players"), files.at("players.json"));
    EXPECT_EQ(bundle->Read("empty"), "");
    EXPECT_EQ(bundle->Read("nobody"), std::nullopt);
    // Both files would be read as "coin", so Pack refuses the pair.
    EXPECT_THROW(ContentBundle::Pack("data", {{"coin.json", ""}, {"coin.svg", ""}}), std::invalid_argument);
}

TEST(ContentBundles, RejectDamage) {
    const std::string sound = ContentBundle::Pack("data", {{"a.json", "{\"some\": \"content\"}"}, {"b.txt", "more"}});
    for (std::size_t length = 0; length < sound.size(); ++length)
        EXPECT_ANY_THROW(ContentBundle::Open(sound.substr(0, length))) << length;
    for (std::size_t at = 0; at < sound.size(); ++at) {
        std::string damaged = sound;
        damaged[at] = static_cast<char>(damaged[at] ^ 0x15);
        // A changed byte may be rejected by Open, by Read or not at all; what matters is that
        // nothing worse than a std::exception comes of it.
        try {
            const auto bundle = ContentBundle::Open(damaged);
            for (const std::string& name : bundle->AssetNames()) bundle->Read(name);
        } catch (const std::exception&) {
        }
    }
}

TEST(AssetManager, PrefersOnDemandThenFirstPriority) {
    Load("data", {{"a.json", "plain"}, {"b.json", "plain"}});
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "plain");
    Load("data_p1", {{"a.json", "p1"}, {"b.json", "p1"}});
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "p1");
    Load("data_ondemand", {{"a.json", "wanted"}});
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "a"), "wanted");
    // Also found in data_p1, yet a name missing from data_ondemand is taken from data.
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "b"), "plain");
    EXPECT_EQ(AssetManager::LoadTextAsset(BundleType::Data, "c"), std::nullopt);
}
