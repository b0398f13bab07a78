#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/progression/chests/Chests.h"

#include <deque>

class ChestOpenContainer;

/// Shows every chest that is opened while the menu is there: item by item, then all of it in the reward popup. The
/// player has the contents before any of this, so leaving loses nothing. A chest that comes meanwhile waits its turn.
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
    bool isRevealing = false; ///< Until its popup has closed.
    bool skippedParticles = false;
};
