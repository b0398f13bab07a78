#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"

#include <optional>
#include <span>

class ArenaPrefab;
class LocText;
class PlayerInfoStatic;

/// The menu's way into a duel: the card of the player's arena, the play button, and the screen with all arenas.
class Arena : public SceneSingleton<Arena> {
public:
    /// The play button.
    void StartGame();
    /// A duel by a room code.
    void PlayWithFriend();
    /// Reminds the player, once, of what a win can't bring him now.
    void StartGameWithCurrentArena();
    void ShowArenaScreen();
    inline static engine::Event<engine::SceneObject& /*first card*/> onArenasShown;
    void HideArenaScreen() { engine::Destroy(arenaScreen); }

    /// Names the first disabled card that the deck holds. None when the deck may be played.
    static std::optional<LocText> GetBannedPlayersInRosterMsg(std::span<const PlayerInfoStatic* const> deck,
                                                              std::span<const int> disabledCardIds);
    /// False, with a toast that says why, when the selected deck can't go into a match.
    static bool CheckDeck();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void PopulateMainMenuSlot();

    engine::Ref<ArenaPrefab> currentArena;
    engine::Ref<engine::SceneObject> playButton, arenaScreen;
    engine::TemplateName arenaPrefab;
    /// Where friends have a button of their own, the play button needn't ask whom to play with.
    engine::Ref<engine::SceneObject> friendButton;
};
