#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/rules/EventRule.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

struct TrapMatchData {
    int trapIndex = 0; ///< Index into the handler's `TrapObjects`.
    std::vector<int> trapAbility;
    float trapDuration = 0, spawnCooldown = 0;
    int tiles = 0;             ///< How many traps appear on each board at a time.
    bool canStack = false;     ///< Whether nodes that still have a trap can be drawn.
    bool isStaticTrap = false; ///< Whether the trap stays on its node instead of being thrown onto the road.

    void Describe(engine::Fields& f) {
        f("trapIndex", trapIndex)("trapAbility", trapAbility)("trapDuration", trapDuration);
        f("spawnCooldown", spawnCooldown)("tiles", tiles)("canStack", canStack)("isStaticTrap", isStaticTrap);
    }
};

/// The event in which traps appear on both boards, every few seconds.
class TrapMatchDataHandler : public SceneSingleton<TrapMatchDataHandler, Stepped> {
public:
    std::vector<std::string> TrapObjects; ///< Names of traps.

    TrapMatchDataHandler() : SceneSingleton(StepOrder::WaveClock) {}

    void Describe(engine::Fields& f) override {
        Stepped::Describe(f);
        f("TrapObjects", TrapObjects);
    }

    void OnCreate() override {} // `OnStart` registers the instance, and only if the match has traps
    void OnStart() override {
        const auto data = LoadEventRule<TrapMatchData>(EventID::TrapMatch, AssetManager::LoadTrapMatchData);
        if (!data || data->trapIndex < 0 || data->trapIndex >= std::ssize(TrapObjects)) return SetEnabled(false);
        SceneSingleton::OnCreate();
        trapData = *data;
        spawnTimer = trapData.spawnCooldown;
    }

    void OnStep() override;

    void PlaceTrap(const Sender& sender, bool sendersSide, int node, int number) {
        const bool isPlayer = sender.Side(sendersSide);
        const glm::vec3 position = TowerManager::GetNodePosition(isPlayer, node);
        ObjectPoolManager::Spawn(*TrapObject::FindTemplate(TrapObjects[trapData.trapIndex])->object, position)
            ->GetComponent<TrapObject>()
            ->InitTrap({.target = position,
                        .isPlayer = isPlayer,
                        .spawnDuration = trapData.trapDuration,
                        .staticTrap = trapData.isStaticTrap,
                        .abilities = trapData.trapAbility,
                        .mpRandomSeed = std::clamp(number, 0, 99)});
        activeTraps.push_back({node, trapData.trapDuration, isPlayer});
    }

private:
    struct ActiveTrap {
        int node;
        float duration;
        bool isPlayer;
    };

    int DrawNode(bool isPlayer) const {
        std::vector<int> nodes;
        for (int node = 0; TowerManager::GetPlatform(isPlayer)->GetNode(node) != nullptr; ++node) nodes.push_back(node);
        for (const ActiveTrap& trap : activeTraps)
            if (!trapData.canStack && trap.isPlayer == isPlayer) std::erase(nodes, trap.node);
        return nodes.empty() ? 0 : nodes[MatchRandom::Get().Range(0, static_cast<int>(nodes.size()))];
    }

    TrapMatchData trapData;
    std::vector<ActiveTrap> activeTraps;
    float spawnTimer = 0;
};

static const engine::Registered<TrapMatchDataHandler> registeredTrapMatchDataHandler;
static const RemoteCall<&TrapMatchDataHandler::PlaceTrap> placeTrap{"PlaceEventTrap", From::Master};

void TrapMatchDataHandler::OnStep() {
    if (!GameControl::IsGamePlaying()) return;
    spawnTimer -= engine::Time::Delta();
    if (spawnTimer <= 0) {
        spawnTimer = trapData.spawnCooldown;
        for (const bool isPlayer : {true, false}) {
            for (int i = 0; i < trapData.tiles && RemoteCalls::IsMaster(); ++i) {
                const int node = DrawNode(isPlayer);
                placeTrap.ToAll(*this, isPlayer, node, MatchRandom::Get().Range(0, 100));
            }
        }
    }
    for (ActiveTrap& trap : activeTraps) trap.duration -= engine::Time::Delta();
    std::erase_if(activeTraps, [](const ActiveTrap& trap) { return trap.duration <= 0; });
}

} // namespace TDCore
