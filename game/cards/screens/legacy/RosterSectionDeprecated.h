#pragma once

#include "engine/scene/Layout.h"
#include "game/core/singletons/SceneSingleton.h"

#include <array>
#include <map>

class PlayerInfoStatic;
class VrScrollSnapBehaviour;

/// The deck as it was when each card had a named position. Only the testers' gallery uses it.
class RosterSectionDeprecated : public SceneSingleton<RosterSectionDeprecated> {
public:
    using Rated = std::pair<const PlayerInfoStatic*, int /*overall*/>;

    /// Puts the card on the position of its type, or on the striker's if there is none for it.
    void UpdateSelected(const PlayerInfoStatic& card);
    void ScrollToSection(const std::string& type);
    /// Returns the selected card of each type. If there are two, returns the first.
    static std::map<std::string, const PlayerInfoStatic*> GetCurrentRoster();

    // These return the player's side, followed by the opponent's. Empty positions are left out.
    static std::vector<Rated> GenerateTutMatchup();
    std::vector<Rated> GenerateMatchup() const;
    /// Returns the first card of the same type from the opponent's arena, or `card` itself if there is none.
    static Rated GetClosestPlayerInfo(const PlayerInfoStatic& card);

    void Describe(engine::Fields& f) override;

private:
    struct Position {
        const char* type;
        const char* field;
        int page;
        engine::Ref<engine::SceneObject> container;
        const PlayerInfoStatic* info = nullptr;
    };
    static constexpr std::size_t ratedPositions = 6; ///< The wall isn't part of a matchup.
    std::array<Position, 7> positions{{{"Striker", "strikerContainer", 6},
                                       {"Forward", "forward", 5},
                                       {"RightWing", "rightWing", 4},
                                       {"LeftWing", "leftWing", 3},
                                       {"Midfield", "midfield", 2},
                                       {"Goalkeeper", "goalkeeper", 1},
                                       {"Defense", "wall", 0}}};
    engine::Ref<VrScrollSnapBehaviour> upgradeVSS;
    engine::TemplateName playerPrefab;
};
