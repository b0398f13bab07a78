#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/progression/chests/Chests.h"

#include <deque>

class ChestOpenContainer;

/// Reveals chests that are opened in the menu: item by item, unless that is skipped, and then all items in the reward
/// popup. The player has already received the contents, so leaving loses nothing. Further chests wait.
class ChestOpenController : public SceneSingleton<ChestOpenController> {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    void OnOpening();
    void OnOpened(const OpenedChest& opened);
    void ShowWaiting();
    void FinishOpenChest(const OpenedChest& opened);
    static void JumpToRewards(const OpenedChest& opened, std::function<void()> onOk = {});

    engine::TemplateName chestsContainerPrefab;
    engine::Ref<ChestOpenContainer> chestOpenContainer;
    std::deque<OpenedChest> waiting;
    bool isRevealing = false; ///< Stays true until the reward popup has closed.
    bool skippedParticles = false;
};
