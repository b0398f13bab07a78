#include "engine/platform/Files.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/saves/LocalBackend.h"
#include "game/persistence/saves/SaveCollection.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

TEST(FileLayer, KeepsNewestTextOfFrame) {
    SavedGame game;
    game.Play([&](GameDriver&) {
        FileSave::Save(FileType::Chests, R"({"of": 1})");
        FileSave::Save(FileType::Chests, R"({"of": 2})");
        EXPECT_EQ(FileLoad::LoadString(FileType::Chests), R"({"of": 2})");
        EXPECT_FALSE(std::filesystem::exists(game.File("user_chests.save")));
    });
    // The file contains only the encrypted text, which is padded by 1 to 16 bytes to fill blocks of 16.
    EXPECT_EQ(engine::ReadFile(game.File("user_chests.save")).bytes.size(), 16u);
    EXPECT_FALSE(std::filesystem::exists(engine::PreviousPath(game.File("user_chests.save"))))
        << "it was written twice";
    game.Play([](GameDriver&) { EXPECT_EQ(FileLoad::LoadString(FileType::Chests), R"({"of": 2})"); });
}

TEST(FileLayer, RefusesEmptyData) {
    SavedGame game;
    game.Play([](GameDriver& played) {
        FileSave::Save(FileType::Inventory, R"({"cards": 5})");
        for (const char* nothing : {"", "{}", "[]"}) {
            played.ExpectError("data was empty");
            FileSave::Save(FileType::Inventory, nothing);
        }
        FileSave::Save(FileType::Quests, R"({"quests": 1})");
        EXPECT_FALSE(PendingSaves::Finish());
    });
    game.Play([](GameDriver&) {
        EXPECT_EQ(FileLoad::LoadString(FileType::Inventory), R"({"cards": 5})");
        EXPECT_EQ(FileLoad::LoadString(FileType::Quests), R"({"quests": 1})");
    });
}

TEST(SaveFiles, KeepEveryKindOfValue) {
    SavedGame game;
    const std::map<std::string, std::vector<int>> map = {{"a", {1, 2}}, {"[b]", {}}};
    game.Play([&](GameDriver&) {
        SaveFile& file = SaveFileManager::GetSaveFile("Kinds");
        file.Set("int", std::int64_t{1} << 60);
        file.Set("float", 0.1f);
        file.Set("text", "[not a list]");
        file.Set("bool", true);
        file.Set("map", map);
        SaveFileManager::GetSaveFile("Memory", true).Set("x", 1);
        file.Subfile("inner")->Set("y", 7);
        file.Subfile("gone")->Set("z", 7);
        PendingSaves::Finish();
        file.DeleteSubfile("gone");
    });
    EXPECT_FALSE(std::filesystem::exists(game.File("Memory")));
    game.Play([&](GameDriver& played) {
        SaveFile& file = SaveFileManager::GetSaveFile("Kinds");
        EXPECT_EQ(file.Get("int", std::int64_t{0}), std::int64_t{1} << 60);
        EXPECT_EQ(file.Get("float", 0.f), 0.1f);
        EXPECT_EQ(file.Get("text", ""), "[not a list]");
        EXPECT_TRUE(file.Get("bool", false));
        EXPECT_EQ(file.Get("map", std::map<std::string, std::vector<int>>()), map);
        EXPECT_EQ(file.Subfile("inner")->Get("y", 0), 7);
        EXPECT_EQ(file.MostRecentSubfile(), "gone");
        EXPECT_FALSE(file.Subfile("gone")->IsSet("z"));
        file.PackSubfiles();
        const std::string whole = file.ToJson();
        SaveFile& copy = SaveFileManager::GetSaveFile("Copy");
        copy.Subfile("older")->Set("y", 8);
        copy.ReplaceWithJson(whole);
        copy.PackSubfiles();
        EXPECT_EQ(copy.ToJson(), whole);
        EXPECT_EQ(file.Get("unknown", 5), 5);
        played.ExpectError("another type of value");
        EXPECT_EQ(file.Get("map", 5), 5);
        const auto stamps = SaveFileManager::Get("lastSave", std::map<std::string, std::int64_t>(), "meta");
        EXPECT_GE(stamps.at("Kinds"), game.now);
        EXPECT_GE(stamps.at("meta"), game.now);
    });
}

TEST(SaveFiles, AreClosedUntilLoaded) {
    SavedGame game;
    game.Play([](GameDriver&) { SaveFileManager::Set("list", std::vector{1, 2}, "Early"); });
    game.PlayFromFirstFrame([](GameDriver& played) {
        played.ExpectError("Tried to save data before SaveManager initialized");
        SaveFileManager::Set("list", std::vector{9}, "Early");
        SaveList<int> collection("list", "Early");
        played.ExpectError("Unsafe save attempt");
        collection.Add(9);
        SavedGame::LoadSaves(played);
        EXPECT_EQ(collection.Values(), (std::vector{1, 2}));
        collection.Add(3);
        EXPECT_FALSE(collection.Remove(8));
        collection.AddRange({8, 9});
        collection.RemoveAt(3);
        EXPECT_TRUE(collection.Remove(9));
        SaveDictionary<std::string, int> ages("ages", "Early");
        ages.Add("Ben", 7);
        EXPECT_ANY_THROW(ages.Add("Ben", 8));
        EXPECT_EQ(ages["Ben"], 7);
        EXPECT_EQ(SaveFileManager::Get("list", std::vector<int>(), "Early"), (std::vector{1, 2, 3}));
    });
    SaveFileManager::OverrideAllowOps("Early", [] {
        SaveFileManager::OverrideAllowOps("Early", [] {});
        EXPECT_TRUE(SaveFileManager::AllowOps("Early")) << "an inner call closed what the outer one had opened";
    });
    EXPECT_FALSE(SaveFileManager::AllowOps("Early"));
}

TEST(SaveFiles, StayUnchangedInReadOnlyMode) {
    SavedGame game;
    game.Play([](GameDriver&) {
        SaveFileManager::Set("x", 1, "Kept");
        Player().SetFreemiumCurrency(11);
    });
    const std::string before = engine::ReadFile(game.File("Kept")).bytes;
    game.PlayFromFirstFrame([](GameDriver& played) {
        SaveFileManager::SetConfig(R"({"saveEndpoint": " /saves.example/ ", "mode": 2})");
        EXPECT_EQ(SaveFileManager::Config().saveEndpoint, "saves.example");
        SavedGame::LoadSaves(played);
        EXPECT_EQ(SaveFileManager::Get("x", 0, "Kept"), 1);
        SaveFileManager::Set("x", 2, "Kept", true);
        Player().SetFreemiumCurrency(12);
        played.Wait(2);
        EXPECT_FALSE(PendingSaves::Finish());
    });
    EXPECT_EQ(engine::ReadFile(game.File("Kept")).bytes, before);

    SavedGame another;
    another.Play([&](GameDriver& played) {
        EXPECT_EQ(SaveFileManager::Get("x", 0, "Kept"), 0);
        SaveFileManager::UseBackend(std::make_unique<ReadOnlyBackend>(game.File("")));
        played.PlayFrames(2);
        EXPECT_EQ(SaveFileManager::Get("x", 0, "Kept"), 1);
    });
    game.Play(
        [](GameDriver&) { EXPECT_EQ(Player().FreemiumCurrency(), 11) << "goods were saved without their claims"; });
}

TEST(SaveFiles, LoadingTimesOut) {
    struct SilentBackend : ReadOnlyBackend {
        void Load() override {}
    };
    GameDriver game({.frameSeconds = 0.25});
    engine::SceneObject::Create("App")->AddComponent<SaveFileManager>();
    auto backend = std::make_unique<SilentBackend>();
    SaveBackend& silent = *backend;
    SaveFileManager::UseBackend(std::move(backend));
    game.ExpectError("Load failed - no answer");
    game.WaitUntil([] { return SaveFileManager::LoadedStatus() == LoadStatus::LoadFailed; }, 40);
    silent.OnLoadSuccess();
    EXPECT_EQ(SaveFileManager::LoadedStatus(), LoadStatus::LoadFailed);
}
