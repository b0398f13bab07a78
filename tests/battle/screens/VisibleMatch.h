#pragma once

#include "engine/scene/Scene.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"

/// A started game with a match on its screen.
class VisibleMatch : public MatchDriver {
public:
    enum class Waves { None, Come };

    explicit VisibleMatch(Waves waves = Waves::None, MatchDescription description = Duel()) {
        game.StartGame();
        Start(std::move(description), Visible::Yes);
        if (waves == Waves::None) TDCore::SpawnManager::Instance()->bosses.roll.Stop();
        game.Wait(waves == Waves::None ? 5 : 1); // after 5 s, the camera has stopped moving
    }

    static void SetHammers(int hammers) { TDCore::RscManager::SetRsc({hammers, 0}, true, true); }
    static int Hammers() { return TDCore::RscManager::GetRscAmount(true); }
    static bool Shows(std::string_view path) {
        const engine::SceneObject* found = engine::SceneManager::FindObject(path);
        return found != nullptr && found->IsActive();
    }
    /// Returns the object's position on the screen, even if it can't be tapped.
    glm::vec2 Middle(std::string_view path) const { return NbPlayTests::PositionOf(game.Find(path)); }
    static bool ShowsText(std::string_view text) { return NbPlayTests::FindText(text) != nullptr; }
    /// Returns the number of the object's active children whose names begin with `name`.
    int Count(std::string_view path, std::string_view name) const {
        int count = 0;
        for (const engine::SceneObject* child : game.Find(path).Children())
            count += child->IsActive() && child->name.starts_with(name);
        return count;
    }
    /// Returns the number of full hearts.
    int Hearts(std::string_view lives) const {
        int count = 0;
        for (const engine::SceneObject* place : game.Find(lives).Children()) count += place->Child(0)->IsActive();
        return count;
    }
};
