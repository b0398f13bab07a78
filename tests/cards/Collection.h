#pragma once

#include "game/cards/inventory/Inventory.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

/// A new player's collection, with the real catalogs.
class Collection : public testing::Test {
protected:
    GameDriver game;
    Inventory* inventory = nullptr;
    UserData* user = nullptr;

    void SetUp() override {
        AssetManager::LoadAssetBundle("data");
        user = engine::SceneObject::Create("UserData")->AddComponent<UserData>();
        engine::SceneManager::Keep(user->Owner());
        inventory = Inventory::Instance();
        inventory->ReloadInventory();
    }

    const PlayerInfoStatic& Card(int id) const { return *inventory->GetPlayerInfoStatic(id); }
    const PlayerInfoStatic& LockedCard(const std::string& rarity) const {
        for (const PlayerInfoStatic* card : inventory->playerInfoStatic)
            if (card->IsLocked() && card->rarity == rarity) return *card;
        throw std::runtime_error("The player owns all cards of this rarity");
    }
    std::vector<int> Deck() const {
        std::vector<int> ids;
        for (const PlayerInfoStatic* card : inventory->roster().at("Tower"))
            ids.push_back(card != nullptr ? card->id : -1);
        return ids;
    }
    /// Saves the cards and loads them again, as a restart does.
    void Restart() {
        game.PlayFrames();
        PendingSaves::Finish();
        inventory->ReloadInventory();
    }
};
