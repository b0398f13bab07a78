/*
 * Starts the game for each test and lets it replace published content while the menu is running.
 * Change parses a catalog, hands it to the test for editing and passes the result to Publish,
 * which repacks the bundle and announces it. Tests then read the open window through Part and
 * Read, reopening the menu first where it has to be built again.
 */
#pragma once

#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/ui/framework/NbModal.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

/// The open menu, while live operations change its content.
class PublishedMenu : public testing::Test {
protected:
    GameDriver game;

    void SetUp() override {
        game.StartGame();
        game.Wait(1);
    }

    /// Publishes the loaded bundle again, with these files added or replaced.
    static void Publish(const std::string& name, std::map<std::string, std::string> files) {
        // try_emplace leaves names that are already present alone, so the caller's files win and
        // the rest of the loaded bundle is carried over. If no such bundle is loaded, the new one
        // holds just the given files.
        if (const auto bundle = AssetManager::GetAssetBundle(name))
            for (const std::string& asset : bundle->AssetNames())
                files.try_emplace(bundle->FileName(asset), *bundle->Read(asset));
        LoadedBundles::Add(name, ContentBundle::Open(ContentBundle::Pack(name, files)));
        // Comes after Add, so that listeners find the new bundle when they are called.
        AssetManager::onAssetBundlesLoaded();
    }
    static void Change(const std::string& catalog, const std::function<void(nlohmann::json&)>& change) {
        auto json = nlohmann::json::parse(*AssetManager::LoadTextAsset(BundleType::Data, catalog));
        change(json);
        Publish("data", {{catalog + ".json", json.dump()}});
    }
    void ReopenMenu() {
        game.LoadScene("StandardMenu");
        game.Wait(1);
    }

    /// Returns a part of the topmost window.
    static engine::SceneObject& Part(const std::string& name) {
        // A window must be open, since the top one is used without a check.
        if (engine::SceneObject* part = NbModal::Top()->object->FindDeep(name)) return *part;
        throw std::runtime_error("The window has no " + name);
    }
    static std::string Read(const engine::SceneObject& part) {
        return part.GetComponentInChildren<engine::Label>(true)->VisibleText();
    }

    /// Saves a picture if KORVANE_PICTURES names a folder.
    void Picture(const std::string& name) {
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(std::string(folder) + "/" + name + ".png");
    }
};
