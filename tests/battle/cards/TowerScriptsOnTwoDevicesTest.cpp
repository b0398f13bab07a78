/*
 * Plays one multiplayer match on two devices and checks that both reach the same state and the
 * same tower signs. The same function runs on each device: the host builds the towers, the guest
 * merges two of them, and both sample the match for 55 seconds before the results are compared.
 * Since each device sees its own side as the player's, a flag worked out per device tells which
 * side is meant.
 */
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;
using namespace TowerIDs;

namespace {

TEST(TowerScripts, AgreeOnBothDevices) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch(MatchType::Multiplayer, {Flame0, Air3, Spark5, Flower82, Beam42});
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        // The side flag that means the guest's board on this device: false on the host, where the
        // guest is the opponent, and true on the guest itself.
        const bool guests = !device.isHost;
        if (device.isHost) {
            UnitCreep::OnUnitSpawn.Subscribe(GameControl::Instance().Get(), [](UnitCreep& creep) { creep.hp *= 100; });
            const int cards[] = {Tesla91,  Air3,           Air3,     Tide57,    Swamp73, Sprout17, Sapling81,
                                 Morning8, PeerPressure74, Mirror72, Bruiser88, Sword70, Inspire99};
            for (int node = 0; node < std::ssize(cards); ++node) MatchDriver::Build(cards[node], node, 0, guests);
            // The mirror at node 9 of the guest's board is expected to have become this card by
            // the end.
            MatchDriver::Build(Beam42, 7, 0, !guests);
        }
        device.game.WaitUntil(GameControl::HasGameStarted, 30);
        // Nodes 1 and 2 hold the two Air3 towers, so this adds a change that starts on the guest's
        // device.
        if (!device.isHost) TowerManager::MergeTower(MatchDriver::TowerOn(2), MatchDriver::TowerOn(1));

        std::set<std::string> seen;
        const int tide = Effect_DB::GetPrefab("Tide Speed Effect")->prefabID;
        // A single look could miss an effect, so sightings add up in the set. Tide and swamp are
        // looked for on the host's side, rage on the guest's.
        const auto look = [&] {
            for (const Unit* creep : ActiveUnits::GetActiveUnitList())
                if (creep->effects.IsEffectActive(tide) && creep->IsPlayer != guests) seen.insert("tide");
            if (TowerManager::CountTowersWithEffect(!guests, ItemConstants::SWAMP_SLOW_EFFECTS) > 0)
                seen.insert("swamp");
            if (TowerManager::CountTowersWithEffect(guests, std::array{ItemConstants::BRUISER_SPEED}) > 0)
                seen.insert("rage");
            if (engine::SceneManager::FindFirst<TrapObject>() != nullptr) seen.insert("sword");
        };
        for (double seconds = 0; seconds < 55; seconds += 0.2, device.game.Wait(0.2)) look();
        EXPECT_EQ(seen, (std::set<std::string>{"tide", "swamp", "rage", "sword"}));

        device.ExpectEqualMatches();
        EXPECT_GT(MatchDriver::TowerOn(0, guests).scripts.sign.count, 0) << "the tesla's charge";
        EXPECT_EQ(MatchDriver::TowerOn(9, guests).PlayerInfoStaticId, Beam42) << "what the mirror became";
        EXPECT_NE(MatchDriver::TowerOn(8, guests).PlayerInfoStaticId, PeerPressure74);
        const std::string sign(engine::NameOf(MatchDriver::TowerOn(12, guests).scripts.sign.badge));
        EXPECT_EQ(device.WaitForOther(sign), sign) << "plus or minus";
    });
}

} // namespace
