#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"

#include <optional>
#include <span>

class ArenaPrefab;
class LocText;
class PlayerInfoStatic;

/// The part of the menu that starts duels: the player's arena, the play button, and the screen with all arenas.
class Arena : public SceneSingleton<Arena> {
public:
    /// Called by the play buttons of the menu and the trophy road.
    void StartGame();
    /// Lets the player create or join a duel by room code.
    void PlayWithFriend();
    /// Starts a duel in the player's arena. Some experiments first warn the player that a win couldn't bring all
    /// rewards at the moment, but not before every match.
    void StartGameWithCurrentArena();
    void ShowArenaScreen();
    inline static engine::Event<engine::SceneObject& /*first card*/> onArenasShown;
    void HideArenaScreen() { engine::Destroy(arenaScreen); }

    /// Returns a message that names a disabled card in the deck, or nothing if the deck may be played.
    static std::optional<LocText> GetBannedPlayersInRosterMsg(std::span<const PlayerInfoStatic* const> deck,
                                                              std::span<const int> disabledCardIds);
    /// Returns false, and shows a toast with the reason, if the selected deck can't be used in a match.
    static bool CheckDeck();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void PopulateMainMenuSlot();

    engine::Ref<ArenaPrefab> currentArena;
    engine::Ref<engine::SceneObject> playButton, arenaScreen;
    engine::TemplateName arenaPrefab;
    /// If there is a separate button for friends, the play button doesn't have to ask whom to play with.
    engine::Ref<engine::SceneObject> friendButton;
};
